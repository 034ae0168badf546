#include "features/presents/PresentPanelForm.h"

#include "data/master/GameParam.h"
#include "data/master/ParamChara.h"
#include "data/master/ParamItem.h"
#include "data/messages/GameMessage.h"
#include "engine/base/Number.h"
#include "features/presents/PresentCapacity.h"
#include "framework/layout/AbsoluteLayout.h"
#include "framework/util/AllReady.h"
#include "game/GameClock.h"
#include "game/UtilGame.h"
#include "presentation/CardILayoutForm.h"
#include "presentation/CardItemLayoutForm.h"
#include "scenes/SceneHome.h"
#include "ui/GameUiObject.h"
#include "ui/UiButtonAnimeBase.h"

namespace {
constexpr const char *GLOW = "sub_c_win_btn_ef_s_u_4", *GLOW_PLACE = "sub_c_win_btn_ef_s", *CHECK_BOX = "con_btn_01";
enum eText { NAME, SENT, MESSAGE, DEADLINE };
}  // namespace

// --- The layouts

void PresentPanelRes::Setup(const std::string& path, int32_t panelNum) {
    for (int32_t i = 0; i < panelNum; ++i) {
        m_UiObject.push_back(GameUiObject::Create(path, GameUiObject::eCanvasType::NONE));
        m_EffectObj.push_back(GameUiObject::Create(PANEL_EFFECT_PATH, GameUiObject::eCanvasType::NONE));
    }
}
void PresentPanelRes::ResExec() {
    if (m_mode == MODE::LOAD) m_mode = MODE::WAIT;
    if (m_mode != MODE::WAIT || !AllReady(m_UiObject) || !AllReady(m_EffectObj)) return;
    for (size_t i = 0; i < m_UiObject.size(); ++i) {
        m_UiObject[i]->SetAddLayout(GLOW_PLACE, m_EffectObj[i]);
        m_UiObject[i]->SetInOutLayer("sub_ms_present_panel_set_ms_present");
        m_UiObject[i]->SetInOutAnimReq("st_wait", "st_wait");
    }
    m_mode = MODE::END;
}
void PresentPanelRes::Destroy() {
    ResBase::Destroy();
    for (auto* parts : {&m_EffectObj, &m_UiObject})
        for (auto& part : std::exchange(*parts, {})) part->SetRelease();
}

// --- The row

void PresentPanelForm::Setup(Ptr<GameUiObject> row, Ptr<GameUiObject> effect) {
    m_UiObj = std::move(row), m_EffectObject = std::move(effect);
}

void PresentPanelForm::JobExec() {
    if (!m_UiObj || !m_UiObj->Root()) return;
    switch (m_Mode) {
        case MODE::INIT:
            m_UiObj->SetButtonCallbackAll(
                {}, Late(this, &PresentPanelForm::CallBackBtnDecideLayout),
                [self = Ref(this)](auto*, auto& args) {  // at once, so that no second button is pressed
                    if (self && args.BtnType() == eUiBtnType::Btn00) self->PushReceivedBtnFunc(false);
                });
            m_Mode = MODE::BTN_INIT;
            break;
        case MODE::BTN_INIT:
            m_BtnAnimAbs = m_EffectObject->GetAbsoluteLayer(GLOW);
            for (int32_t text : {NAME, MESSAGE, DEADLINE}) m_UiObj->SetTextBestFit(text, true);
            m_UiObj->SetBtnText(eUiBtnType::Btn00, UiMes(51));
            m_Mode = MODE::IDLE;
            break;
        case MODE::IDLE:
            if (std::exchange(m_LoopAnimSetFlg, false)) m_Mode = MODE::LOOP;
            break;
        case MODE::LOOP:
            if (m_BtnAnimAbs && m_BtnAnimAbs->IsPlayingAll()) break;
            Loop();
            m_Mode = MODE::IDLE;
            break;
    }
}

void PresentPanelForm::Loop() {
    if (m_EffectObject) m_EffectObject->SetSibilingLayerAnime(GLOW, "s_00", "e_00", true);
}
float PresentPanelForm::BtnAnimTime() const { return m_EffectObject ? m_EffectObject->GetAnimeCount(GLOW) : 0; }
void PresentPanelForm::BtnAnimLoopSet(float time) {
    if (!m_BtnAnimAbs) return;
    m_EffectObject->SetSibilingLayerAnime(m_BtnAnimAbs.Get(), time, m_EffectObject->GetAnimeLabelKeyFrame(GLOW, "e_00"),
                                          false);
    m_LoopAnimSetFlg = true;
}

void PresentPanelForm::SetActive(bool active) {
    if (m_UiObj && m_UiObj->Root()) m_UiObj->SetRaycastTargetTemp(active);
}
void PresentPanelForm::SetBtnEnableTouch(bool enable) {
    for (auto type : {eUiBtnType::Btn00, eUiBtnType::Btn01}) m_UiObj->SetButtonEnableTouch(type, enable);
}
void PresentPanelForm::Play(const char* from, const char* to) { m_UiObj->SetInOutAnimReq(from, to); }

// --- What it shows

void PresentPanelForm::ChangePresentData(std::shared_ptr<sPresentData> data) {
    m_PresentData = std::move(data);
    const bool open = m_PresentData->recevedFlg != 1 && GameClock::ServerNow() < m_PresentData->limitDt;
    ShowButtons(open);
    m_UiObj->SetButtonForceOff(eUiBtnType::Btn00, open);
    ShowCheck();
    DataSetLayout();
}
void PresentPanelForm::ShowButtons(bool shown) {
    for (auto type : {eUiBtnType::Btn00, eUiBtnType::Btn01}) m_UiObj->SetButtonVisible(type, shown);
    m_EffectObject->SetActive(shown);
    if (shown) Loop();
}
void PresentPanelForm::ShowCheck() {
    for (const char* face : {"btn_img", "btn_ef"})
        m_UiObj->SetTextureSlice(
            "layer", m_PresentData->checkFlg ? "btn_ms_present_check_on" : "btn_ms_present_check_off", face, CHECK_BOX);
}

void PresentPanelForm::DataSetLayout() {
    const auto& present = *m_PresentData;
    m_UiObj->SetText(MESSAGE, GameMessage::GetMes(GameMessage::eMesType::SYSTEM, ToText(present.messageId),
                                                  {present.param1, present.param2, present.param3}));
    m_UiObj->SetText(SENT, DateTimeExtension::ToStringMMDDHHMM(present.sendDt));
    const bool over = GameClock::ServerNow() >= present.limitDt;
    m_UiObj->SetText(DEADLINE, over ? ComMes(732)
                               : present.recevedFlg == 1
                                   ? ""
                                   : ComMes(731, {DateTimeExtension::GetRestTimeString(present.limitDt)}));
    ShowReward();
}

void PresentPanelForm::ShowReward() {
    const auto& present = *m_PresentData;
    const bool isChara = present.kind == eRewardKind::CHARA;
    m_CardIForm->RootLayout()->SetActive(isChara);
    m_CardItemForm->RootLayout()->SetActive(!isChara);
    const std::string number = UtilGame::GetNumberMsgComma(present.count), count = ComMes(743, {number});
    if (isChara) {
        m_CardIForm->SetUnitId(present.value);
        m_CardIForm->SetNumTxt(count);
        auto* chara = GameParam::GetCharaFromDataIdOrNull(present.value);
        return m_UiObj->SetText(NAME, chara ? chara->GetCardName() : "");
    }
    const std::string name = GameParam::GetRewardNameFromRewardKind(present.kind, present.value, false);
    auto* item = present.kind == eRewardKind::ITEM ? GameParam::GetItemFromDataIdOrNull(present.value) : nullptr;
    const int32_t type = item ? item->GetParam(ParamItem::TYPE) : -1;
    const bool inName = present.kind == eRewardKind::MEDAL || present.kind == eRewardKind::HOSTESS ||
                        present.kind == eRewardKind::STORE;
    const bool silent = inName || type == eItemKind::STAMP || type == eItemKind::EVENT_PLATE;
    m_CardItemForm->SetRewardItem(present.kind, present.value);
    m_CardItemForm->SetItemNumTxt(silent ? "" : present.kind == eRewardKind::MONEY ? number : count);
    m_UiObj->SetText(NAME, inName ? name + count : name);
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
    if (m_PresentPanelForm) m_UiObject = m_PresentPanelForm->UiObj();
}
void PresentPanelCell::Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) {
    if (!m_PresentPanelForm) return;
    auto* present = item.Get<Item>();
    if (present && *present) m_PresentPanelForm->ChangePresentData(*present);
    m_UiObject->SetActive(present && *present);
    m_PresentPanelForm->LoopAnimStartKeySyncFunc();
    UpdateOffset(scrollRect, offsetX, offsetY);
}
