#include "features/status/SupportStatusMenu.h"

#include "assets/GameSound.h"
#include "data/master/ParamChara.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameCardDataAdapter.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerChara.h"
#include "features/deck/SlipOnSupportCharacterCom.h"
#include "game/BackKey.h"
#include "presentation/CardILayout.h"
#include "ui/home/HomeFormBase.h"
#include "ui/home/HomeResBase.h"

class SupportStatusRes : public HomeResBase {
public:
    void ContLoad() override {
        if (_windowLayout) return;
        _windowLayout = CreateUI("Layout/mw_status/root_mw_status_support_layout_root", eCanvasType::OVER, true);
        _baseCardLayout = New<CardILayout>();
        _baseCardLayout->SetLayout();
    }
    void Destroy() override {
        if (_baseCardLayout) _baseCardLayout->ReleaseLayout();
        HomeResBase::Destroy();
    }
    Ptr<GameUiObject> _windowLayout;
    Ptr<CardILayout> _baseCardLayout;
};

class SupportStatusForm : public HomeFormBase {
public:
    void SetRootLayout(ResBase* res) override { _res = As<SupportStatusRes>(res); }
    void ContInitStart() override;
    void SetSupportUnit(int64_t supportUnitDbId, int32_t index, bool support);
    void Open() {
        SetActive(true);
        Window().SetInOutAnimInReq();
        _backKey.Set(Late(this, &SupportStatusForm::Close));
    }
    void Close() {
        _backKey.Clear();
        if (_res && _res->IsReady() && !Window().ChkInOutAnimOutComp()) Window().SetInOutAnimOutReq();
    }
    void SetActive(bool active) override {
        if (!_res || !_res->_windowLayout) return;
        Window().SetRaycastTargetTemp(active);
    }
    void SetRemoveAction(std::function<void()> action) { _removeAction = std::move(action); }
    bool m_Ready = false;

private:
    GameUiObject& Window() { return *_res->_windowLayout; }
    void OnClickButton(int32_t type);
    Ref<SupportStatusRes> _res;
    std::function<void()> _removeAction;
    BackKey _backKey;
};

void SupportStatusForm::ContInitStart() {
    auto& window = Window();
    window.SetInOutLayer("root_mw_status_support_set_mw_status_support");
    window.SetText(5, GameMessage::GetComMes(common_SupportStatusWindowTitle));
    window.SetBtnText(eUiBtnType::Btn00, GameMessage::GetComMes(common_SupportStatusWindowUnequipButtonText));
    window.AfterClick(
        [this](UiButtonAnimeBase*, const UiButtonAnimeEventArgs& args) { OnClickButton(args.BtnType()); });
    window.SetAddView(_res->_baseCardLayout->RootLayout(), "sw_temp_res_card_item_res_card_item",
                      "sw_set_mw_status_support_set_res_card_i_1");
    if (auto* sound = GameSound::Instance()) sound->PlayBgm(eBgm::UNIT_ENHANCE);
    m_Ready = true;
}

void SupportStatusForm::SetSupportUnit(int64_t supportUnitDbId, int32_t index, bool support) {
    const OwnerChara& unit = *GameUser::GetOwnerCharaFromDbId(supportUnitDbId)->POwnerChara();
    const auto bonus = [&](int32_t item) {
        return index < 0 ? 0
                         : unit.GetSupportParamAddLv(index, unit.GetMasterParam(ParamChara::ATK_TYPE), item,
                                                     unit.Level(), unit.AwakeNum(), unit.LimitBreakNum(), true);
    };
    Window().SetText(1, unit.GetMasterParam()->GetCardName());
    Window().SetText(
        2, GameMessage::GetComMes(common_SupportStatusWindowStatusFormat,
                                  {bonus(ParamChara::HP), bonus(ParamChara::ATTACK), bonus(ParamChara::DEFENSE)}));
    Window().SetButtonEnableTouchAndGray(eUiBtnType::Btn00, support);
    auto& card = *_res->_baseCardLayout;
    card.SetLearnSkillCharaId(unit.UseLearnSkill() ? unit.LearnSkillCharaDataId() : -1);
    card.SetUnitDbid(supportUnitDbId);
}

void SupportStatusForm::OnClickButton(int32_t type) {
    if (type == eUiBtnType::Close || type == eUiBtnType::Scr) {
        Close();
    } else if (type == eUiBtnType::Btn00 && _removeAction) {
        _removeAction();
    }
}

// --- The menu

SupportStatusMenu::SupportStatusMenu() { m_Instance = this; }
SupportStatusMenu::~SupportStatusMenu() = default;

void SupportStatusMenu::ResInsert() {
    _res = ResCreate<SupportStatusRes>();
    MenuHomeBase::ResInsert();
}
void SupportStatusMenu::FormInsert() {
    _form = FormCreate<SupportStatusForm>();
    _form->SetResBase(_res);
    MenuHomeBase::FormInsert();
}

void SupportStatusMenu::Open(int64_t baseUnitDbId, int64_t supportUnitDbId, int32_t index, bool support) {
    if (!_form || !_form->m_Ready) return;
    _form->SetSupportUnit(supportUnitDbId, index, support);
    _form->SetRemoveAction([this, baseUnitDbId, index] { Remove(baseUnitDbId, index + 1); });
    _form->Open();
}

void SupportStatusMenu::Remove(int64_t baseUnitDbId, int32_t index) {
    ComCreate<SlipOnSupportCharacterCom>()->SetParams(baseUnitDbId, 0, index, [this] {
        _form->Close();
        if (_supportListRefreshAction) _supportListRefreshAction();
    });
}
