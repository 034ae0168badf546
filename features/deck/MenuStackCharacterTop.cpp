#include "features/deck/MenuStackCharacterTop.h"

#include "assets/GameSound.h"
#include "data/GameDefine.h"
#include "data/messages/GameMessage.h"
#include "data/player/CharacterUtils.h"
#include "data/player/GameUser.h"
#include "engine/base/Number.h"
#include "features/cards/MenuListStack.h"
#include "features/deck/MenuDeckEdit2.h"
#include "framework/layout/LayoutUGUIRuntime.h"
#include "framework/screen/MenuButton.h"
#include "game/GameUpdate.h"
#include "net/CommandCom.h"
#include "net/commands/Character.h"
#include "scenes/SceneHome.h"
#include "story/GameTuto.h"
#include "ui/Ask.h"
#include "ui/BoostForms.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/home/HeaderAndBar.h"
#include "ui/home/HomeUtil.h"

using List = MenuListStack::sListArgument;
using Tab = SceneHome::SceneTab;
using Tuto = GameTuto::eTutoDef;

namespace {
constexpr const char* LARGE = "root_m_unit_ch_top_sub_m_unit_ch_panel_L_01";
enum { UNITS, CORPS, GVG, EQUIP, ITEMS };
constexpr struct {
    const char* slice;
    int32_t caption;
} PANELS[] = {{"img_m_unit_ch_list_01_b", 2136},
              {"img_m_unit_ch_list_01_c", 2138},
              {"img_m_unit_ch_list_01_e", 2139},
              {"img_m_unit_ch_list_01_d", 2137},
              {"img_m_unit_ch_list_01_a", 2140}};
std::string PlaceOf(size_t panel) {
    return panel == 0 ? LARGE
                      : "root_m_unit_ch_top_sub_m_unit_ch_panel_S_" + ToTextPadded(static_cast<int32_t>(panel) + 1, 2);
}
const char* GlowOf(size_t panel) {
    return panel == 0 ? "sw_anim_m_quest_top_menu_fr_ef_btn_m_quest_top_menu_fr_ef_01_d"
                      : "sw_anim_m_unit_ch_list_S_ef_btn_m_quest_top_menu_fr_ef_01_d";
}
bool Plays(int32_t tutorial) { return GameTuto::Instance()->ChkPlayId(tutorial); }
int32_t Price() { return GameDefine::CharacterNeedMagicStone(); }

// Whatever the server answers is told here.
struct ChargeAccess : Access<NetCharacterChargeCharacterMax> {
    using Access::Access;
    void HandleOwnError(int32_t& status) override {
        constexpr int32_t SERVER_CODES = -10000;
        if (GetErrorCode() <= SERVER_CODES) status = GameNetStepBase::eAccessStat::ERROR;
    }
};
class ChargeCom : public LegionComBase<NetCharacterChargeCharacterMax::DecodeData> {
    Ptr<LegionAccessBase> CreateAccessBase() override {
        auto access =
            New<ChargeAccess>(NetCharacterChargeCharacterMax::Keys{},
                              [this](NetCharacterChargeCharacterMax& command) { m_DecodeData = command.data; });
        access->m_EnableCommonErrorDialogFlag = false;
        return access;
    }
};
}  // namespace

// --- The layouts

void CharacterTopRes::ContLoad() {
    m_UiObject = CreateUI("Layout/m_unit/Resources/root_m_unit_ch_top_layout_root", eCanvasType::UI);
    m_UiBgObject = CreateBackground(eCanvasType::BOTTOM);
    for (size_t i = 0; i < PANELS; ++i)
        m_UiSubObject[i] = CreateUI(i == 0 ? "Layout/m_unit/Resources/sub_m_unit_ch_panel_L_layout_root"
                                           : "Layout/m_unit/Resources/sub_m_unit_ch_panel_S_layout_root",
                                    eCanvasType::NONE);
}
void CharacterTopRes::Destroy() {
    HomeResBase::Destroy();
    m_UiObject = m_UiBgObject = nullptr;
    m_UiSubObject = {};
}

// --- The panels

void CharacterTopForm::SetActive(bool active) {
    if (!m_ResBase || !m_ResBase->m_UiObject) return;
    m_ResBase->m_UiObject->SetRaycastTargetTemp(active);
}

void CharacterTopForm::ContInitStart() {
    if (!m_ResBase || !m_ResBase->m_UiObject) return;
    GameUiObject& main = *m_ResBase->m_UiObject;
    for (size_t i = 0; i < CharacterTopRes::PANELS; ++i) SetUpPanel(i);
    if (m_ConnectObject) Panel(UNITS)->SetAddView(m_ConnectObject, "sub_m_unit_ch_panel_L_c_parts_boost_dtl");
    main.SetRaycastTarget("img_m_unit_pole", false);
    m_MenuButton->AddButton(&main, {},
                            [this](UiButtonAnimeBase*, const UiButtonAnimeEventArgs& args) {
                                if (args.BtnType() != static_cast<eUiBtnType>(eCharaTopButton::CARD_ADD)) return;
                                (GameUser::AllStone() < Price() ? m_shopMoveReq : m_AddCardReq) = true;
                            },
                            {});
    for (auto [panel, open] : {std::pair{GVG, GameUser::m_GuildFlag}, {EQUIP, GameUser::m_EquipUnlockFlag}}) {
        if (open) continue;
        Panel(panel)->SetButtonEnableTouchAndGray(eUiBtnType::Btn00, false);
        if (auto& layout = Panel(panel)->UguiRuntime()->m_layout) layout->m_Root->SetColor(0.5f, 0.5f, 0.5f, 1);
    }
    UpDataCardText();
}

void CharacterTopForm::SetUpPanel(size_t index) {
    GameUiObject& panel = *Panel(index);
    m_ResBase->m_UiObject->SetAddView(&panel, PlaceOf(index));
    for (const char* part : {"btn", "btn_ef"}) panel.SetTextureSlice("layer", PANELS[index].slice, part);
    if (index > 0) panel.SetTextureSlice("img_m_unit_ch_list_01_d", PANELS[index].slice);
    panel.SetText(0, ComMes(PANELS[index].caption));
    m_MenuButton->AddButton(
        &panel, {},
        [this, index](UiButtonAnimeBase*, const UiButtonAnimeEventArgs&) { CallbackEventLayoutPanelAnimEnd(index); },
        {});
}

void CharacterTopForm::ContWaitMain() {
    if (!m_ResBase || !m_ResBase->m_UiObject) return;
    m_InitForm = true;
    m_ResBase->m_UiObject->ContTaskUpdate();
    // The small panels shine together with the large one.
    const float now = Panel(UNITS)->GetAnimeCount(GlowOf(UNITS));
    for (size_t i = 1; i < CharacterTopRes::PANELS; ++i)
        if (Panel(i)->GetAnimeCount(GlowOf(i)) != now)
            Panel(i)->SetLayerAnime(GlowOf(i), now, Panel(i)->GetAnimeLabelKeyFrame(GlowOf(i), "e_00"), true);
}

void CharacterTopForm::StartAnime(eAnime anime) {
    if (!m_ResBase || !m_ResBase->m_UiObject) return;
    GameUiObject& main = *m_ResBase->m_UiObject;
    auto* header = HomeResource::Instance();
    if (anime == eAnime::LEAVE) {
        main.SetNextAnimeClearAll();
        main.SetSibilingLayerAnime(LARGE, "s_02", "e_02", false);
        if (header) header->SetInOutAnime(false);
        return;
    }
    main.SetSibilingLayerAnime(LARGE, "s_00", "e_00", false);
    main.SetSibilingLayerNextAnime(LARGE, "s_01", "s_01", false);
    for (size_t i = 0; i < CharacterTopRes::PANELS; ++i) Panel(i)->SetLayerAnime(GlowOf(i), "s_00", "e_00", true);
    if (header) header->SetInOutAnime(true);
}
bool CharacterTopForm::IsLeaving() const {
    if (!m_ResBase || !m_ResBase->m_UiObject) return false;
    GameUiObject& main = *m_ResBase->m_UiObject;
    return main.ChkLayerAnimePlayingSibling(LARGE) &&
           main.GetAnimeCount(LARGE) < main.GetAnimeLabelKeyFrame(LARGE, "e_02");
}
void CharacterTopForm::UpDataCardText() {
    if (m_ResBase && m_ResBase->m_UiObject)
        CharacterUtils::UpdateCharaHaveNumText(*m_ResBase->m_UiObject, 1, GameUser::GetHaveCharaNum());
}

void CharacterTopForm::CallbackEventLayoutPanelAnimEnd(size_t index) {
    StartAnime(eAnime::LEAVE);
    const auto advance = [](int32_t tutorial) {
        if (Plays(tutorial)) GameTuto::Instance()->SetStepScriptNext();
    };
    switch (index) {
        case UNITS:
            advance(Tuto::STEP_TUTO_FLAG004);
            return SceneHome::Transition(Tab::SCENE_ALL_LIST, New<List>(MenuDeckEdit2::ToStrengthen()));
        case CORPS:
            advance(Tuto::STEP_TUTO_FLAG051);
            return SceneHome::Transition(Tab::SCENE_DECK_EDIT, New<MenuDeckEdit2::sDeckEditTypeTransitionArgument>(
                                                                   DeckEditTypes::DeckEditType::STORY));
        case GVG:
            return SceneHome::Transition(Tab::SCENE_GVG_ORG);
        case EQUIP:
            return SceneHome::Transition(Tab::SCENE_ALL_LIST,
                                         New<List>(CardList{.use = CardList::eUseListType::EQUIP_UNIT}));
        default:
            return SceneHome::Transition(Tab::SCENE_ALL_LIST,
                                         New<List>(CardList{.page = CardList::eBtnTab::ITEM_LIST}));
    }
}

// --- The menu

MenuBaseCharacterTop::MenuBaseCharacterTop() {
    if (auto* header = HomeResource::Instance()) header->SetSubLayoutMode(HomeResource::eModeType::UNIT_TOP);
}
void MenuBaseCharacterTop::ResInsert() {
    m_CharaTopRes = ResCreate<CharacterTopRes>();
    m_BoostRes = ResCreate<BoostDtlRes>();
    GameSound::Instance()->PlayBgm(eBgm::TALK_COMICAL);
    MenuHomeBase::ResInsert();
}
void MenuBaseCharacterTop::FormInsert() {
    if (HomeUtil::IsErrorPage()) return;
    m_CharaTopForm = FormCreate<CharacterTopForm>();
    m_CharaTopForm->SetResBase(m_CharaTopRes);
    m_BoostForm = FormCreate<BoostDtlForm>();
    m_BoostForm->SetResBase(m_BoostRes);
    m_CharaTopForm->m_ConnectObject = m_BoostForm->RootLayout();
    m_BoostForm->AddBoostType(BoostDtlForm::eBoostType::STRENGH_DISCOUNT);
    GameUser::m_StrengBoostFlag ? m_BoostForm->StartBoostAnime() : m_BoostForm->SetDispActive(false);
    m_StepMain = eStepMain::INIT_START;
    Ref<CharacterTopForm> form = m_CharaTopForm;
    if (auto* header = HomeResource::Instance())
        header->PushBackHomeEvent = [form] {
            if (form) form->StartAnime(CharacterTopForm::eAnime::LEAVE);
        };
}

bool MenuBaseCharacterTop::MayLeave() { return !m_CharaTopForm || !m_CharaTopForm->IsLeaving(); }

void MenuBaseCharacterTop::ContMain() {
    if (m_StepMain == eStepMain::INIT_START) return ContInit();
    if (m_StepMain == eStepMain::TUTORIAL) return ContTutorial();
    if (m_StepMain != eStepMain::CONT_WAIT) return;
    if (std::exchange(m_CharaTopForm->m_AddCardReq, false)) return AskAddCard();
    if (std::exchange(m_CharaTopForm->m_shopMoveReq, false)) AskShopMove();
}

void MenuBaseCharacterTop::ShowScreen() {
    m_CharaTopForm->StartAnime(CharacterTopForm::eAnime::ENTER);
    m_CharaTopRes->m_UiObject->SetActive(true);
}
void MenuBaseCharacterTop::ContInit() {
    if (!m_CharaTopForm->m_InitForm) return;
    const bool corps = Plays(Tuto::STEP_TUTO_FLAG051);
    if (corps || Plays(Tuto::STEP_TUTO_FLAG004)) {
        m_MenuButton->SetEnableTouch(false);
        m_CharaTopForm->Panel(corps ? CORPS : UNITS)->SetButtonEnableTouch(eUiBtnType::Btn00, true);
        m_StepMain = eStepMain::TUTORIAL;
        return;
    }
    ShowScreen();
    m_StepMain = eStepMain::CONT_WAIT;
}
void MenuBaseCharacterTop::ContTutorial() {
    constexpr int32_t STEP_CHARACTER_TOP_WAIT = 401;
    if ((Plays(Tuto::STEP_TUTO_FLAG051) || Plays(Tuto::STEP_TUTO_FLAG004)) &&
        GameTuto::Instance()->GetStepScriptNeedInput() == STEP_CHARACTER_TOP_WAIT) {
        GameTuto::Instance()->SetStepScriptNext();
        ShowScreen();
        m_StepMain = eStepMain::CONT_WAIT;
    }
}

// --- Room for more characters

bool MenuBaseCharacterTop::IsFull() {
    if (!CharacterUtils::IsCapacityLimited()) return false;
    Tell(ComMes(common_GachaUnitCapacityUpperLimit));
    m_StepMain = eStepMain::CONT_WAIT;
    return true;
}

void MenuBaseCharacterTop::AskAddCard() {
    if (IsFull()) return;
    m_StepMain = eStepMain::ADD_CARD;
    Ask(
        [](auto& dialog) {
            dialog.SetDispDialogUse(eRewardKind::MAG_STONE, 0, Price(),
                                    ComMes(common_BuyCharaPlaces, {Price(), ADDED_CARDS}),
                                    CharacterUtils::GetCharaCapacityUpMessage(ADDED_CARDS), {});
        },
        this,
        [this](eUiBtnType answer) {
            if (answer == eUiBtnType::Btn00) return Ask(LegalNotice, this, &MenuBaseCharacterTop::AskAddCard);
            answer == eUiBtnType::Yes ? SendAddCard() : EndAddCard();
        });
}
void MenuBaseCharacterTop::EndAddCard() { m_StepMain = eStepMain::CONT_WAIT; }
void MenuBaseCharacterTop::SendAddCard() {
    m_StepMain = eStepMain::ADD_CARD_WAIT;
    auto com = ComCreate<ChargeCom>();
    com->onSucceeded = Late(this, [this](const NetCharacterChargeCharacterMax::DecodeData& reply) {
        GameUser::m_UnitCapacity = reply.maxCharacterCount;
        GameUser::m_FreeStone = reply.magicStoneFree;
        GameUser::m_PayStone = reply.magicStoneCharge;
        m_CharaTopForm->UpDataCardText();
        TellAddedCard();
    });
    com->onFailed = Late(this, [this] {
        m_StepMain = eStepMain::ADD_CARD_ERROR;
        Ask({.text = ComMes(common_EventMessage008), .buttons = eAsk::OK}, this, &MenuBaseCharacterTop::EndAddCard);
    });
}

void MenuBaseCharacterTop::TellAddedCard() {
    if (IsFull()) return;
    m_StepMain = eStepMain::ADD_CARD_LOOP;
    Ask(
        [](auto& dialog) {
            dialog.SetDispDialogButton2(eDialogSize::SIZE_M,
                                        ComMes(common_CharaPlacesBought, {ADDED_CARDS, GameUser::GetHaveCharaNum(),
                                                                          CharacterUtils::GetCharaCapacityUpAfterText(),
                                                                          GameUser::AllStone(), Price()}),
                                        ComMes(common_Again), ComMes(common_Later));
            dialog.SetOpenSe(eSeSys::CABA_CHOOSE);
            dialog.SetOkSe(eSeSys::CANCEL);
        },
        this,
        [this](eUiBtnType answer) {
            if (answer != eUiBtnType::Btn01) return EndAddCard();
            GameUser::AllStone() < Price() ? AskShopMove() : AskAddCard();
        });
}

void MenuBaseCharacterTop::AskShopMove() {
    if (IsFull()) return;
    m_StepMain = eStepMain::SHOP_MOVE;
    Ask({.text = ComMes(common_NotEnoughGoToShop,
                        {ComMes(common_MagicStoneUnit), Price() - GameUser::AllStone(), ComMes(common_Pieces)})},
        this, [this](eUiBtnType answer) {
            EndAddCard();
            if (answer != eUiBtnType::Yes) return;
            m_CharaTopForm->StartAnime(CharacterTopForm::eAnime::LEAVE);
            SceneHome::Transition(Tab::SCENE_SHOP);
        });
}

void MenuStackCharacterTop::MenuInsert() {
    CreateHeaderAndBar(*this);
    MenuCreate<MenuBaseCharacterTop>();
}
