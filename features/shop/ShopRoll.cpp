#include "features/shop/ShopRoll.h"

#include <algorithm>

#include "assets/GameSound.h"
#include "data/messages/GameMessage.h"
#include "engine/canvas/ScrollArea.h"
#include "engine/scene/SceneObject.h"
#include "framework/layout/LayoutUGUIScrollSupport.h"
#include "framework/util/AllReady.h"
#include "ui/UiMenuBase.h"

using Btn = eUiBtnType_;

Ptr<ShopRollRes> ShopRollRes::Setup(const std::string& path, int32_t wheels) {
    ShopLayoutRes::Setup(path);
    for (int32_t i = 1; m_UiObject && i <= wheels; ++i)
        m_Wheels.push_back(CreateUI("Layout/m_store/sub_m_store_roll_scr_0" + std::to_string(i) + "_layout_root",
                                    eCanvasType::NONE, true));
    return this;
}
bool ShopRollRes::IsResReady() { return ShopLayoutRes::IsResReady() && AllReady(m_Wheels); }

// --- A wheel

namespace {
class ShopWheelCell : public UiScrollList::CellBase {
public:
    void Create(const ScrollValue&) override {
        m_UiObject = CreateUi("Layout/m_store/sub_m_store_roll_panel_layout_root");
    }
    void Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) override {
        auto* text = item.Get<std::string>();
        m_UiObject->SetText(0, text ? *text : "");
        m_UiObject->SetActive(true);
        UpdateOffset(scrollRect, offsetX, offsetY);
    }
};
}  // namespace

ShopWheel::ShopWheel(GameUiObject& part, TextOf textOf) : m_TextOf(std::move(textOf)) {
    auto* base = part.UiBase();
    m_List = UiScrollList::Create(part.UguiRuntime(), base ? base->ScrollSp() : nullptr, UiScrollList::eDirection::V);
    if (m_List) m_List->Initialize<ShopWheelCell>(CELLS, 1, 0, 0, 0, 0);
}
void ShopWheel::Release() {
    if (m_List) m_List->ContReleaseMain();
    m_List = nullptr;
}

float ShopWheel::Row() const { return m_List ? m_List->Cells().front()->GetSize().y : 1; }
float ShopWheel::Position() const {
    if (!m_List || !m_List->ScrollRect()) return 0;
    return (1 - m_List->ScrollRect()->NormalizedPosition().y) * static_cast<float>(m_Count - 1) * Row();
}
void ShopWheel::SetPosition(float position) {
    if (m_List && m_List->ScrollRect() && m_Count > 1)
        m_List->ScrollRect()->SetVerticalPosition(1 - position / (static_cast<float>(m_Count - 1) * Row()));
}

void ShopWheel::SetCount(int32_t count) {
    if (!m_List || count == m_Count) return;
    const int32_t value = std::clamp(m_Shown, 0, std::max(count - 1, 0));
    m_Count = count;
    m_List->SetItemList(
        count + 2 * EMPTY_ROWS,
        [self = Ref(this)](int32_t i) -> ScrollValue {
            const int32_t at = i - EMPTY_ROWS;
            return self && at >= 0 && at < self->m_Count ? self->m_TextOf(at) : std::string();
        },
        false);
    if (auto* area = m_List->ScrollRect()) {
        area->m_Horizontal = false;
        area->m_DecelerationRate = 0.03f;
        area->m_ScrollSensitivity = Row();
    }
    SetValue(value);
    m_List->ForceUpdateCells();
}

int32_t ShopWheel::ValueAt(float position, float row, int32_t count) {
    return std::clamp(static_cast<int32_t>((position + row / 2) / row), 0, std::max(count - 1, 0));
}
int32_t ShopWheel::Value() const { return ValueAt(Position(), Row(), m_Count); }
void ShopWheel::SetValue(int32_t value) {
    m_Shown = value;
    m_Frame = REST_FRAMES + 1;
    SetPosition(static_cast<float>(value) * Row());
}

float ShopWheel::Step(float position, float target, int32_t frame) {
    return position + (target - position) * std::min(static_cast<float>(frame) / REST_FRAMES, 1.0f);
}

bool ShopWheel::Cont() {
    auto* area = m_List ? m_List->ScrollRect() : nullptr;
    if (!area || m_Count < 1) return false;
    if (area->IsDragging()) {
        m_Frame = 0;
    } else if (m_Frame == 0 && std::abs(area->Velocity().y) < REST_SPEED) {
        m_Target = static_cast<float>(Value()) * Row();
        m_Frame = 1;
    }
    if (m_Frame >= 1 && m_Frame <= REST_FRAMES) SetPosition(Step(Position(), m_Target, m_Frame++));
    return std::exchange(m_Shown, Value()) != m_Shown;
}

// --- The window

void ShopRollForm::ContInitStart() {
    enum eText { HEADER = 15 };
    auto& window = *m_Res->m_UiObject;
    window.SetActive(true);
    window.SetCanvasType(GameUiObject::eCanvasType::OVER);
    window.SetInOutLayer(m_InOutLayer);
    window.SetText(HEADER, ComMes(common_CWinCommonHdText39));
    window.SetBtnText(Btn::Decide, UiMes(ui_ShopRollDecide));
    window.SetBtnText(Btn::Cancel, UiMes(ui_ShopRollCancel));
    window.AfterClick(Late(this, [this](eUiBtnType type) {
        if (!m_Open) return;
        if (type == Btn::Decide && Decided) Decided();
        if (type == Btn::Decide || type == Btn::Cancel) Close();
    }));
    for (size_t i = 0; i < m_Res->m_Wheels.size(); ++i) {
        window.SetAddView(m_Res->m_Wheels[i], "sub_m_store_roll_scr_0" + std::to_string(i + 1));
        m_Res->m_Wheels[i]->SetActive(true);
        m_Wheels.push_back(New<ShopWheel>(*m_Res->m_Wheels[i], m_Texts[i]));
    }
}

void ShopRollForm::ContWaitMain() {
    if (!m_WheelsReady) {
        for (auto& wheel : m_Wheels)
            if (!wheel->IsReady()) return;
        m_WheelsReady = true;
        if (Ready) Ready();
        m_Res->m_UiObject->SetActive(false);
    }
    if (!m_Open) {
        if (m_Res->m_UiObject->GetActive() && m_Res->m_UiObject->ChkInOutAnimOutComp())
            m_Res->m_UiObject->SetActive(false);
        return;
    }
    bool turned = false;
    for (auto& wheel : m_Wheels) turned |= wheel->Cont();
    if (!turned) return;
    GameSound::Instance()->PlaySeSys(eSeSys::TAB_SELECT);
    if (Turned) Turned();
}

void ShopRollForm::Open() {
    if (!m_WheelsReady || std::exchange(m_Open, true)) return;
    m_BackKey.Set(Late(this, &ShopRollForm::Close));
    m_Res->m_UiObject->SetActive(true);
    m_Res->m_UiObject->SetInOutAnimInReq();
}
void ShopRollForm::Close() {
    if (!std::exchange(m_Open, false)) return;
    m_BackKey.Clear();
    m_Res->m_UiObject->SetInOutAnimOutReq();
}
void ShopRollForm::ContRelease() {
    for (auto& wheel : m_Wheels) wheel->Release();
    HomeFormBase::ContRelease();
}
