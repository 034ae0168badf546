#include "features/chat/ChatCellBase.h"

#include "assets/LayoutCache.h"
#include "data/GameClock.h"
#include "data/master/GameParam.h"
#include "data/master/ParamChara.h"
#include "data/messages/GameMessage.h"
#include "engine/canvas/CanvasImage.h"
#include "engine/canvas/CanvasText.h"
#include "engine/scene/SceneObject.h"
#include "framework/layout/LayoutUGUIScrollSupport.h"
#include "framework/layout/ViewBase.h"
#include "framework/util/AllReady.h"

namespace {
// Its upper left corner stays.
void Resize(CanvasRect& rect, Vec2 size) {
    const Vec2 before = rect.Size(), pivot = rect.Pivot();
    if (size == before || size.x <= 0 || size.y <= 0) return;
    rect.SetPivot({pivot.x * before.x / size.x, 1 - (1 - pivot.y) * before.y / size.y});
    rect.SetSize(size);
}
SceneObject* Balloon(GameUiObject& balloon) {
    return balloon.Root() ? balloon.Root()->FindBelow("VariableChat (AbsoluteLayout)") : nullptr;
}
CanvasRect* RectBelow(SceneObject* object, const char* name) {
    auto* found = object ? object->FindBelow(name) : nullptr;
    return found ? found->GetRect() : nullptr;
}
}  // namespace

ChatCellBase::DayHeader ChatCellBase::DayOf(DateTime date, std::optional<DateTime> before) {
    if (before && before->Date() == date.Date()) return {};
    if (date.Date() == GameClock::ServerNow().Date()) return GameMessage::GetComMes(common_ChatNewThisDay);
    return GameMessage::GetComMes(common_MonthDay, {date.Month(), date.Day()});
}

// --- Parts

Ptr<GameUiObject> ChatCellBase::Make(const char* path) {
    m_Parts.push_back(CreateUi(path));
    if (auto* col = m_Parts.back()->Root()->FindBelow("col (ImageView)"))
        col->Get<RawImageEx>()->SetEnabled(false);  // only tells the size
    return m_Parts.back();
}
void ChatCellBase::MakeDateBorder(const char* path) {
    m_DateBorderLayout = Make(path);
    m_DateBorderSizeY = ColHeight(*m_DateBorderLayout);
}

bool ChatCellBase::IsReady() {
    if (m_IsInit) return true;
    if (!AllReady(m_Parts)) return false;
    m_IsInit = true;
    SetUp();
    for (auto* part : {&m_ChatLeftObject, &m_ChatRightObject, &m_DateBorderLayout})
        if (*part) (*part)->SetActive(false);
    return true;
}
void ChatCellBase::Release() {
    m_ChatLeftObject = m_ChatRightObject = m_DateBorderLayout = nullptr;
    for (auto& part : std::exchange(m_Parts, {})) part->SetRelease();
    m_IsInit = false;
}
void ChatCellBase::ConnectScroll(LayoutUGUIScrollSupport* scrollSupport, float offsetX, float offsetY) {
    for (auto* part : {&m_ChatLeftObject, &m_ChatRightObject, &m_DateBorderLayout})
        if (*part) scrollSupport->AddView((*part)->Root(), offsetX, offsetY);
}
void ChatCellBase::Hide() {
    for (auto* part : {&m_ChatLeftObject, &m_ChatRightObject, &m_DateBorderLayout})
        if (*part) (*part)->SetActive(false);
}
void ChatCellBase::StartDispAnim() {
    if (m_ChatLeftObject)
        m_ChatLeftObject->SetSibilingLayerAnime("sub_ms_chat_talk_l_sub_set_ms_chat_huki_l", "s_00", "e_00", false);
    if (m_ChatRightObject)
        m_ChatRightObject->SetSibilingLayerAnime("sub_ms_chat_talk_r_sub_set_ms_chat_huki_r", "s_00", "e_00", false);
}

// --- Sizes

float ChatCellBase::ColHeight(GameUiObject& part) {
    auto* col = RectBelow(part.Root(), "col (ImageView)");
    return col ? col->Height() * col->Owner()->LocalScale().y : 0;
}
float ChatCellBase::BalloonHeight(GameUiObject& balloon) {
    auto* col = RectBelow(Balloon(balloon), "col (ImageView)");
    return col ? col->Height() : 0;
}
float ChatCellBase::FitText(GameUiObject& balloon, const std::string& text, float width, float below) {
    balloon.SetText(2, text);
    CanvasText* box = balloon.GetText(2);
    if (!box) return 0;
    CanvasRect& area = *box->Owner()->GetRect();
    Resize(area, {width, area.Height()});
    const float height = box->PreferredHeight();
    if (auto* back = RectBelow(Balloon(balloon), "back (ImageView)"))
        Resize(*back, {back->Width(), BalloonHeight(balloon) + height + below});
    if (SceneObject* button = balloon.Root()->FindBelow("con_btn_00 (AbsoluteLayout)"))
        if (CanvasRect* hit = RectBelow(button, "hit_check (AbsoluteLayout)"))
            Resize(*hit, {hit->Width(), button->GetRect()->Height() + height});
    if (ViewBase* foot = below > 0 ? balloon.GetViewbase("chat_foot") : nullptr) foot->SetMoveY(height);
    return height;
}

// --- Filling

void ChatCellBase::ShowFace(GameUiObject& part, int32_t mCharaId) {
    auto* chara = GameParam::GetCharaFromDataIdOrNull(mCharaId);
    if (RawImageEx* face = part.GetRawImageEx("res_card_i"); face && chara)
        LayoutCache::GetIconChara(chara->GetSpineNo(), face);
}
void ChatCellBase::Place(ScrollArea* scrollRect, GameUiObject& talk, const DayHeader& day, float x, float y,
                         float margin) {
    if (m_DateBorderLayout) {
        m_DateBorderLayout->SetActive(day.has_value());
        if (day) {
            m_DateBorderLayout->SetText(0, *day);
            UpdateOffset(scrollRect, m_DateBorderLayout->Root(), x, y);
            m_LayoutSizeY += m_DateBorderSizeY + margin;
            y += m_DateBorderSizeY + margin;
        }
    }
    UpdateOffset(scrollRect, talk.Root(), x, y);
}
