#include "features/deck/MenuUiResultEquipReleasePotentail.h"

#include "assets/GameSound.h"
#include "data/master/GameParam.h"
#include "data/master/ParamAbility.h"
#include "data/master/ParamItem.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerEquip.h"
#include "engine/base/Text.h"
#include "game/UtilGame.h"
#include "presentation/CardItemLayout.h"
#include "ui/Ask.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/home/HeaderAndBar.h"
#include "ui/home/HomeResBase.h"

class MenuResUiResultEquipReleasePotentail : public HomeResBase {
public:
    void ContLoad() override {
        if (m_UiWindowObject) return;
        m_UiWindowObject = CreateUI("Layout/mw_status/root_mw_status_equ_senzai_result_layout_root", eCanvasType::NONE);
        m_CardItemLayout = New<CardItemLayout>();
        m_CardItemLayout->SetLayout();
    }
    void Destroy() override {
        if (m_CardItemLayout) m_CardItemLayout->ReleaseLayout();
        HomeResBase::Destroy();
    }
    Ptr<GameUiObject> m_UiWindowObject;
    Ptr<CardItemLayout> m_CardItemLayout;
};

class MenuFormUiResultEquipReleasePotentail : public StatusWindowForm {
public:
    ENUM(eText, TITLE, NAME, CONTENT, POSSESSION_NUM_TITLE, POSSESSION_NUM_VALUE, ABILITY_NAME, ABILITY_LEVEL,
         POTENTIAL_ABILITY_TITLE, POTENTIAL_ABILITY);
    ENUM(EquipResultPotentialBtn, CLOSE = 1, SCR = 7, MAIN_CLOSE = 10, FAVORITE = 13, ABILITY = 14);

    void SetRootLayout(ResBase* res) override { m_ResUnitBase = As<MenuResUiResultEquipReleasePotentail>(res); }
    GameUiObject* Window() override { return m_ResUnitBase ? m_ResUnitBase->m_UiWindowObject.Get() : nullptr; }
    void ContInitStart() override;
    void Open(int64_t dataID, GameUiObject::eCanvasType canvasType);

private:
    void OnButton(int32_t type);
    void ShowAbility();
    void AllButtonTouchSet(bool touchEnable);
    UiButtonAnimeBase* Button(int32_t type) { return Window()->GetButton(static_cast<eUiBtnType>(type)); }

    Ref<MenuResUiResultEquipReleasePotentail> m_ResUnitBase;
    int64_t m_EquipId = -1;
    HeaderAndBarOff m_BarsOff;
};

void MenuFormUiResultEquipReleasePotentail::ContInitStart() {
    auto& window = *Window();
    window.SetInOutLayer("root_mw_status_equ_senzai_result_set_mw_status_equ_senzai");
    window.SetText(eText::TITLE, GameMessage::GetComMes(common_PotentialRelease));
    window.SetText(eText::POSSESSION_NUM_TITLE, std::string());
    window.SetText(eText::POTENTIAL_ABILITY_TITLE, GameMessage::GetComMes(common_Potential));
    window.AfterClick([this](UiButtonAnimeBase*, const UiButtonAnimeEventArgs& args) { OnButton(args.BtnType()); });
    window.SetAddView(m_ResUnitBase->m_CardItemLayout->RootLayout(), "sw_temp_res_card_item_res_card_item");
    window.SetLayerDisp("sw_anim_home_menu_touch_btn_c_win_close_click", false);
    m_EndInitFlag = true;
}

void MenuFormUiResultEquipReleasePotentail::Open(int64_t dataID, GameUiObject::eCanvasType canvasType) {
    auto& window = *Window();
    m_EquipId = dataID;
    if (auto* lock = Button(EquipResultPotentialBtn::FAVORITE)) lock->SetVisible(false);
    const auto* equip = GameUser::GetOwnerEquipFromDataIdOrNull(dataID);
    if (!equip) return;
    const ParamEquip& master = *equip->GetMasterParam();

    const int32_t level = equip->GetParam(OwnerEquip::LEVEL), abilityLevel = equip->GetParam(OwnerEquip::ABILITY_LVL);
    const auto* ability = GameParam::GetAbilityFromDataIdOrNull(master.GetParam(ParamEquip::ABILITY_ID));
    const auto sized = [](int32_t size, const TextArg& text) {
        return GameMessage::GetComMes(common_TextSizeMsg, {size, text});
    };
    const bool able = ability && abilityLevel >= 1;
    window.SetText(eText::ABILITY_NAME, able ? ability->GetName() : GameMessage::GetComMes(common_NoneEquipAbility));
    window.SetText(eText::ABILITY_LEVEL,
                   able ? sized(20, GameMessage::GetComMes(common_FriendCharaLv,
                                                           {sized(24, abilityLevel), equip->GetAbilityMaxLevel()}))
                        : "");

    std::string potentials;
    for (int32_t slot :
         {OwnerEquip::POTENTIAL_ABILITY1, OwnerEquip::POTENTIAL_ABILITY2, OwnerEquip::POTENTIAL_ABILITY3})
        if (auto* potential = GameParam::GetAbilityFromDataIdOrNull(equip->GetParam(slot)))
            potentials += "・" + TrimEnd(potential->GetContentText(1, false)) + "\n";
    window.SetText(eText::POTENTIAL_ABILITY, potentials);

    window.SetCanvasType(canvasType);
    m_ResUnitBase->m_CardItemLayout->SetEquipId(dataID);
    window.SetText(eText::NAME, master.GetName());
    const int32_t type = master.GetParam(ParamEquip::EQUIP_TYPE);
    window.SetText(eText::CONTENT,
                   master.GetParam(ParamEquip::STRENGH_TYPE) != 1
                       ? master.GetEffectText(level)
                       : GameMessage::GetComMes(common_ItemEquipText030,
                                                {type >= 1 && type <= 3 ? GameMessage::GetComMes(391 + type) : ""}));
    window.SetText(eText::POSSESSION_NUM_VALUE, std::string());
    AllButtonTouchSet(true);
    if (auto* button = Button(EquipResultPotentialBtn::ABILITY)) button->ForceOffNoEnable(able);
    window.SetBtnText(eUiBtnType::Btn00, GameMessage::GetUiMes(ui_Close));
    window.SetInOutAnimInReq();

    m_ActiveWindow = true;
    if (GameSound::Instance()) GameSound::Instance()->PlaySeSys(eSeSys::LEVELUP);
}

void MenuFormUiResultEquipReleasePotentail::OnButton(int32_t type) {
    if (type == EquipResultPotentialBtn::CLOSE || type == EquipResultPotentialBtn::MAIN_CLOSE) Close();
    if (type == EquipResultPotentialBtn::ABILITY) ShowAbility();
}
void MenuFormUiResultEquipReleasePotentail::ShowAbility() {
    const auto* equip = GameUser::GetOwnerEquipFromDataIdOrNull(m_EquipId);
    if (!equip) return;
    m_BarsOff.Set(true);
    AllButtonTouchSet(false);
    Ask(
        [&](auto&) {
            UtilGame::OpenEquipAbilityStatus(equip->GetMasterParam()->GetEquipAbility(),
                                             equip->GetParam(OwnerEquip::ABILITY_LVL), equip->GetAbilityMaxLevel(), 0);
        },
        this,
        [this] {
            m_BarsOff.Set(false);
            AllButtonTouchSet(true);
        });
}

void MenuFormUiResultEquipReleasePotentail::AllButtonTouchSet(bool touchEnable) {
    for (auto& button : Window()->ButtonList())
        if (button && button->State() != UiButtonAnimeBase::eState::None)
            button->SetEnableTouch(touchEnable && button->UiBtnType() != eUiBtnType::Scr);
}

// --- The menu

MenuUiResultEquipReleasePotentail::MenuUiResultEquipReleasePotentail() { m_Living.Add(this); }
MenuUiResultEquipReleasePotentail::~MenuUiResultEquipReleasePotentail() = default;
void MenuUiResultEquipReleasePotentail::Open(int64_t dataID, eCanvasType canvasType, int32_t, int32_t) {
    m_EquipId = dataID, m_CanvasType = canvasType;
    RequestOpen();
}
void MenuUiResultEquipReleasePotentail::Release() {
    ContRelease();
    MenuDestroy();
}
void MenuUiResultEquipReleasePotentail::ContRelease() {
    m_Living.Remove(this);
    StatusWindowMenu::ContRelease();
}
void MenuUiResultEquipReleasePotentail::OpenForm() { m_Form->Open(m_EquipId, m_CanvasType); }
