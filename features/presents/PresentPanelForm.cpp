#include "features/presents/PresentPanelForm.h"

#include "data/GameClock.h"
#include "data/master/GameParam.h"
#include "data/master/ParamChara.h"
#include "data/messages/GameMessage.h"
#include "engine/base/Number.h"
#include "features/presents/PresentCapacity.h"
#include "presentation/CardILayoutForm.h"
#include "presentation/CardItemLayoutForm.h"
#include "presentation/RewardCard.h"
#include "scenes/SceneHome.h"
#include "ui/GameUiObject.h"
#include "ui/UiButtonAnimeBase.h"

namespace {
constexpr const char* CHECK_BOX = "con_btn_01";
enum eText { NAME, SENT, MESSAGE, DEADLINE };
}  // namespace

void PresentPanelForm::Setup(Ptr<GameUiObject> row, Ptr<GameUiObject> effect) {
    SetParts(std::move(row), std::move(effect), "sub_ms_present_panel_set_ms_present");
    m_UiObject->SetAddLayout("sub_c_win_btn_ef_s", m_EffectObject);
}
void PresentPanelForm::InitButtons() {
    m_UiObject->SetButtonCallbackAll({}, Late(this, &PresentPanelForm::CallBackBtnDecideLayout),
                                     Late(this, [this](eUiBtnType type) {  // at once, so that no second one is pressed
                                         if (type == eUiBtnType::Btn00) PushReceivedBtnFunc(false);
                                     }));
    for (int32_t text : {NAME, MESSAGE, DEADLINE}) m_UiObject->SetTextBestFit(text, true);
    m_UiObject->SetBtnText(eUiBtnType::Btn00, UiMes(ui_Receive));
}

void PresentPanelForm::SetBtnEnableTouch(bool enable) {
    for (auto type : {eUiBtnType::Btn00, eUiBtnType::Btn01}) m_UiObject->SetButtonEnableTouch(type, enable);
}

// --- What it shows

void PresentPanelForm::ChangePresentData(std::shared_ptr<sPresentData> data) {
    m_PresentData = std::move(data);
    const bool open = m_PresentData->recevedFlg != 1 && GameClock::ServerNow() < m_PresentData->limitDt;
    ShowButtons(open);
    m_UiObject->SetButtonForceOff(eUiBtnType::Btn00, open);
    ShowCheck();
    DataSetLayout();
}
void PresentPanelForm::ShowButtons(bool shown) {
    for (auto type : {eUiBtnType::Btn00, eUiBtnType::Btn01}) m_UiObject->SetButtonVisible(type, shown);
    m_EffectObject->SetActive(shown);
    if (shown) Loop();
}
void PresentPanelForm::ShowCheck() {
    for (const char* face : {"btn_img", "btn_ef"})
        m_UiObject->SetTextureSlice(
            "layer", m_PresentData->checkFlg ? "btn_ms_present_check_on" : "btn_ms_present_check_off", face, CHECK_BOX);
}

void PresentPanelForm::DataSetLayout() {
    const auto& present = *m_PresentData;
    m_UiObject->SetText(MESSAGE, GameMessage::GetMes(GameMessage::eMesType::SYSTEM, ToText(present.messageId),
                                                     {present.param1, present.param2, present.param3}));
    m_UiObject->SetText(SENT, DateTimeExtension::ToStringMMDDHHMM(present.sendDt));
    const bool over = GameClock::ServerNow() >= present.limitDt;
    m_UiObject->SetText(DEADLINE,
                        over ? ComMes(common_PresentExpired)
                        : present.recevedFlg == 1
                            ? ""
                            : ComMes(common_PresentCount, {DateTimeExtension::GetRestTimeString(present.limitDt)}));
    ShowReward();
}

void PresentPanelForm::ShowReward() {
    const auto& present = *m_PresentData;
    const bool isChara = present.kind == eRewardKind::CHARA;
    m_CardIForm->RootLayout()->SetActive(isChara);
    m_CardItemForm->RootLayout()->SetActive(!isChara);
    const std::string count = RewardCount(present.kind, present.count, present.value);
    if (isChara) {
        m_CardIForm->SetUnitId(present.value);
        m_CardIForm->SetNumTxt(count);
        auto* chara = GameParam::GetCharaFromDataIdOrNull(present.value);
        return m_UiObject->SetText(NAME, chara ? chara->GetCardName() : "");
    }
    const std::string name = GameParam::GetRewardNameFromRewardKind(present.kind, present.value, false);
    const bool inName = present.kind == eRewardKind::MEDAL || present.kind == eRewardKind::HOSTESS ||
                        present.kind == eRewardKind::STORE;
    m_CardItemForm->SetRewardItem(present.kind, present.value);
    m_CardItemForm->SetItemNumTxt(inName ? "" : count);
    m_UiObject->SetText(NAME, inName ? name + count : name);
}

// --- Buttons

void PresentPanelForm::CallBackBtnDecideLayout(eUiBtnType type) {
    if (!m_PresentData) return;
    const auto mark = [this](bool on) {
        m_PresentData->checkFlg = on;
        ShowCheck();
        CheckBoxChangeFunc(on);
    };
    if (type == eUiBtnType::Btn01) return mark(!m_PresentData->checkFlg);
    if (type != eUiBtnType::Btn00 || SceneHome::IsTransition()) return;
    if (m_PresentData->checkFlg) mark(false);
    const auto present = *m_PresentData;
    if (PresentRules::CanGetPresent(present.kind, present.value, present.count))
        return PresentGetComStartFunc(present.userPresentId);
    if (present.kind == eRewardKind::CHARA)
        return UnitNotGetFunc({{present.kind, present.value, present.userPresentId, present.count}});
    PushReceivedBtnFunc(true);
    TellPresent(913);
}

// --- Its place in the list

void PresentPanelCell::Create(const ScrollValue& option) {
    auto* argument = option.Get<PresentArgument>();
    m_PresentPanelForm = argument ? argument->GetFormFunc() : nullptr;
    if (m_PresentPanelForm) m_UiObject = m_PresentPanelForm->UiObject();
}
void PresentPanelCell::Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) {
    if (!m_PresentPanelForm) return;
    auto* present = item.Get<Item>();
    if (present && *present) m_PresentPanelForm->ChangePresentData(*present);
    m_UiObject->SetActive(present && *present);
    m_PresentPanelForm->LoopAnimStartKeySyncFunc();
    UpdateOffset(scrollRect, offsetX, offsetY);
}
