#include "features/profile/LikeLogWindow.h"

#include <algorithm>

#include "assets/GameSound.h"
#include "data/master/GameParam.h"
#include "data/messages/GameMessage.h"
#include "engine/base/Number.h"
#include "engine/canvas/CanvasText.h"
#include "engine/canvas/ScrollArea.h"
#include "engine/scene/SceneObject.h"
#include "features/status/CardDataUtil.h"
#include "framework/layout/LayoutUGUIScrollSupport.h"
#include "framework/screen/MenuButton.h"
#include "framework/screen/MenuMan.h"
#include "game/UtilGame.h"
#include "presentation/CardILayout.h"
#include "ui/GameUiObject.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/UiMenuBase.h"
#include "ui/home/HomeResource.h"

namespace {
constexpr const char* IN_OUT = "root_mw_status_good_log_set_mw_status_good_log";
constexpr int32_t CELLS = LikeLogWindowMenu::CELLS_PER_PAGE;
}  // namespace

void LikeLogWindowMenuStack::MenuInsert() { MenuCreate<LikeLogWindowMenu>(); }

// --- The menu

int32_t LikeLogWindowMenu::PageCount(size_t likes) {
    return std::clamp((static_cast<int32_t>(likes) + CELLS - 1) / CELLS, 1, MAX_PAGE);
}

LikeLogWindowMenu::LikeLogWindowMenu() {
    m_BackKey.Set(Late(this, [this] {
        if (m_Form)
            Close();
        else if (auto* header = HomeResource::Instance())
            header->BackHomeEvent();
    }));
}

void LikeLogWindowMenu::ComInsert() {
    ComCreate<LikeLogWindowCom>()->onSucceeded = [self = Ref<LikeLogWindowMenu>(this)](auto& data) {
        if (self) self->m_LogData = data;
    };
}
void LikeLogWindowMenu::ResInsert() {
    m_Res = ResCreate<LikeLogWindowRes>();
    m_Res->CreateUI();
    m_ActMode.Req([this](int32_t act) {
        if (act == ActMode::ACT_EXEC) m_Res->ContLoadUI();
    });
    MenuHomeBase::ResInsert();
}
void LikeLogWindowMenu::FormInsert() {
    m_Form = FormCreate<LikeLogWindowForm>();
    m_Form->SetResBase(m_Res);
    m_Form->SetupAll(m_LogData);
    const auto turn = [self = Ref<LikeLogWindowMenu>(this)](int32_t by) {
        return [self, by] {
            if (self) by ? self->Turn(by) : self->Close();
        };
    };
    m_Form->OnClickPrevPage = turn(-1);
    m_Form->OnClickNextPage = turn(1);
    m_Form->OnClickClose = turn(0);
    GameSound::Instance()->PlaySeSys(eSeSys::WINDOW_OPEN);
    m_ActMode.Req({});
}

void LikeLogWindowMenu::Turn(int32_t by) {
    if (m_Closing) return;
    m_Page = std::clamp(m_Page + by, 1, MAX_PAGE);
    m_Res->ShowPage(m_Page);
    m_ActMode.Req([this](int32_t act) { Reset(act); });
}
// The page gets new cells.
void LikeLogWindowMenu::Reset(int32_t act) {
    if (act == ActMode::ACT_INIT) m_Res->InitScroll();
    if (act != ActMode::ACT_EXEC || !m_Res->ContLoadUI()) return;
    m_Res->InitUI(m_LogData, false, m_Page);
    m_ActMode.Req({});
}

void LikeLogWindowMenu::Close() {
    if (!m_Form || std::exchange(m_Closing, true)) return;
    m_Res->FadeOut();
    m_ActMode.Req([this](int32_t act) {
        if (act != ActMode::ACT_EXEC || m_Res->IsFadeEnd()) return;
        if (auto stack = MenuMan::FindStackType<LikeLogWindowMenuStack>()) MenuMan::MenuStackPop(stack);
    });
}
void LikeLogWindowMenu::ContRelease() {
    m_ActMode.ForceExit();
    m_BackKey.Clear();
}

// --- The window

void LikeLogWindowRes::CreateUI() {
    m_UiObj = GameUiObject::Create("Layout/mw_status/root_mw_status_good_log_layout_root",
                                   GameUiObject::eCanvasType::NONE, true, GameUiObject::AnchorPosition::AUTO);
    auto* base = m_UiObj->UiBase();
    m_ScrollList =
        UiScrollList::Create(m_UiObj->UguiRuntime(), base ? base->ScrollSp() : nullptr, UiScrollList::eDirection::V);
    InitScroll();
    m_UiObj->SetText(3, GameMessage::GetUiMes(ui_NoLikesYet));
    m_UiObj->SetText(4, GameMessage::GetComMes(common_DateAndTime));
    m_UiObj->SetText(5, GameMessage::GetComMes(common_PlayerName));
    m_UiObj->SetText(8, GameMessage::GetUiMes(ui_LikesReceived));
    m_ButtonPrevPage = m_UiObj->GetButton(eUiBtnType::Btn00);
    m_ButtonNextPage = m_UiObj->GetButton(eUiBtnType::Btn02);
    m_ButtonScreen = m_UiObj->GetButton(eUiBtnType::Scr);
    m_ButtonClose = m_UiObj->GetButton(eUiBtnType::Close);
}
void LikeLogWindowRes::InitScroll() {
    if (!m_ScrollList) return;
    m_ScrollList->ScrollSupport()->RemoveAllView(false);
    m_ScrollList->ContReleaseMain();
    m_ScrollList->Initialize<LikeLogWindowCell>(CELLS, 1, 0, 0, 0, 0);
}
bool LikeLogWindowRes::IsReady() {
    return !m_UiObj || (m_UiObj->ChkInitLayout() && (!m_ScrollList || m_ScrollList->IsReady()));
}
void LikeLogWindowRes::Destroy() {
    if (m_ScrollList) m_ScrollList->ContReleaseMain();
    UtilGame::SafeRelease(m_UiObj);
    ResBase::Destroy();
}

void LikeLogWindowRes::FadeIn() {
    m_UiObj->SetCanvasType(GameUiObject::eCanvasType::OVER);
    m_UiObj->SetInOutAnimInReq();
}
void LikeLogWindowRes::FadeOut() { m_UiObj->SetInOutAnimOutReq(); }
bool LikeLogWindowRes::IsFadeEnd() const { return m_UiObj && m_UiObj->ChkLayerAnimePlayingSibling(IN_OUT); }

void LikeLogWindowRes::ShowPage(int32_t page) {
    m_UiObj->SetText(2, GameMessage::GetUiMes(ui_LikesPage, {page, m_AllPage}));
    m_UiObj->SetTextBestFit(2, true);
}

void LikeLogWindowRes::InitUI(const NetUserGetLikeList::DecodeData& data, bool init, int32_t page) {
    m_UiObj->SetInOutLayer(IN_OUT);
    if (init) {
        m_LikeList.assign(data.likeList.begin(), data.likeList.end());
        const bool none = m_LikeList.empty();
        for (auto [text, shown] : {std::pair{3, none}, {4, !none}, {5, !none}})
            if (auto* line = m_UiObj->GetText(text)) line->SetEnabled(shown);
        m_AllPage = LikeLogWindowMenu::PageCount(m_LikeList.size());
        ShowPage(page);
    }
    const size_t to = std::min(m_LikeList.size(), static_cast<size_t>(page) * CELLS),
                 from = std::min(to, static_cast<size_t>(page - 1) * CELLS);
    for (auto [button, enable] : {std::pair{m_ButtonPrevPage, page > 1}, {m_ButtonNextPage, to < m_LikeList.size()}})
        if (button) button->ForceOff(enable);
    if (!m_ScrollList) return;
    m_ScrollList->SetItemList(
        static_cast<int32_t>(to - from),
        [self = Ref<LikeLogWindowRes>(this), from](int32_t i) -> ScrollValue {
            if (!self) return {};
            return std::make_shared<const sLikeList>(self->m_LikeList[from + i]);
        },
        true);
    m_ScrollList->SetEnableScrollH(false);
    if (auto* bar = m_ScrollList->ScrollRect()->m_HorizontalBar.Get()) bar->Owner()->SetActive(false);
}

void LikeLogWindowForm::SetupAll(const NetUserGetLikeList::DecodeData& data) {
    for (auto [button, act] : {std::pair{m_Res->m_ButtonPrevPage, &LikeLogWindowForm::OnClickPrevPage},
                               {m_Res->m_ButtonNextPage, &LikeLogWindowForm::OnClickNextPage},
                               {m_Res->m_ButtonScreen, &LikeLogWindowForm::OnClickClose},
                               {m_Res->m_ButtonClose, &LikeLogWindowForm::OnClickClose}})
        m_MenuButton->AddButton(button, [self = Ref<LikeLogWindowForm>(this), act = act](UiButtonAnimeBase*, auto&) {
            if (!self) return;
            if (auto action = self->*act) action();
        });
    m_Res->InitUI(data, true, 1);
    m_Res->FadeIn();
}

// --- A like

void LikeLogWindowCell::Create(const ScrollValue&) {
    m_UiObject = CreateUi("Layout/mw_status/sub_mw_status_good_dtl_panel_layout_root");
    m_CardLayout = New<CardILayout>();
    m_CardLayout->SetLayout();
}
bool LikeLogWindowCell::IsReady() { return UiScrollCell::IsReady() && m_CardLayout->GetIsReadyLayout(); }
void LikeLogWindowCell::Release() {
    UtilGame::SafeRelease(m_CardLayout);
    UiScrollCell::Release();
}
Vec2 LikeLogWindowCell::GetSize() { return UiScrollCell::GetSize() + Vec2{0, m_CellMerginY}; }
void LikeLogWindowCell::ConnectScroll(LayoutUGUIScrollSupport* scrollSupport, float offsetX, float offsetY) {
    m_UiObject->SetAddLayout("res_card_i", m_CardLayout->RootLayout());
    UiScrollCell::ConnectScroll(scrollSupport, offsetX, offsetY);
}

void LikeLogWindowCell::Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) {
    auto* data = item.Get<CellData>();
    if (!data || !*data) return;
    auto& like = **data;
    const DateTime at = like.execDt;
    m_UiObject->SetText(0, ToText(at.Month()) + "/" + ToText(at.Day()));
    m_UiObject->SetText(1, ToTextPadded(at.Hour(), 2) + ":" + ToTextPadded(at.Minute(), 2));
    m_UiObject->SetText(2, like.userName);
    for (int32_t text = 0; text < 3; ++text) m_UiObject->SetTextBestFit(text, true);

    const int32_t leader = like.leaderCharaList.mCharaId;
    if (leader >= 1)
        m_CardLayout->SetExSkillStatus(
            CardDataUtil::GetExSkillStatus(*CardDataUtil::GetUserChara2CardDataAdapter(like.leaderCharaList)));
    m_CardLayout->SetUnitId(leader);
    m_CardLayout->SetFriendUserIdData(like.userId);
    m_CardLayout->SetTouchCharaStatusOpen(true);
    m_UiObject->SetActive(true);
    UpdateOffset(scrollRect, offsetX, offsetY);
}
