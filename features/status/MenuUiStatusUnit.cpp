#include "features/status/MenuUiStatusUnit.h"

#include "data/master/GameParam.h"
#include "data/master/ParamChara.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameCardDataAdapter.h"
#include "data/player/OwnerChara.h"
#include "data/player/ScoutArenaGameUser.h"
#include "features/cards/CharacterSaleCharacterAccess.h"
#include "features/cards/MenuListStack.h"
#include "features/deck/MenuUiResultEquipReleasePotentail.h"
#include "features/events/ScoutArenaMgr.h"
#include "features/home/HomeLayoutRootRes.h"
#include "features/skills/ExtraWindowForm.h"
#include "features/skills/learn/SkillInheritance.h"
#include "features/status/MenuBaseUiStatusEquip.h"
#include "features/status/MenuUiStatusUnitForm.h"
#include "features/status/MenuUiStatusUnitRes.h"
#include "features/status/UnitStatusAccess.h"
#include "framework/screen/MenuCreateMissing.h"
#include "framework/screen/MenuMan.h"
#include "presentation/CardLLayout.h"
#include "scenes/SceneHome.h"
#include "story/GameTuto.h"
#include "ui/Ask.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/home/HomeBottomButton.h"
#include "ui/home/HomeResource.h"
#include "ui/home/HomeUtil.h"

using Root = MenuUiStatusUnitRes::eRootLayout;

MenuUiStatusUnit::MenuUiStatusUnit() { m_Living.Add(this); }
MenuUiStatusUnit::~MenuUiStatusUnit() = default;

void MenuUiStatusUnit::Request(Action task) {
    if (!Instance())
        MenuMan::MenuStackPush(New<MenuUnitStack>(std::move(task)));
    else if (!Instance()->IsOpen())
        task();
}

void MenuUiStatusUnit::ResInsert() {
    if (GameTuto::Instance() && GameTuto::Instance()->ChkPlayId(GameTuto::eTutoDef::STEP_TUTO_FLAG003))
        m_DispEventIconFlg = false;
    MenuHomeBase::ResInsert();
}
void MenuUiStatusUnit::ContRelease() {
    m_Living.Remove(this);
    m_BackKey.Clear();
    m_Header.Clear();
    m_BarsOff.Set(false);
    m_Fills.Set(false);
    ResetCallback();
}

// --- Opening

void MenuUiStatusUnit::Open(int64_t unitDbId, eCanvasType canvasType, HomeLayoutRootRes* homeLayout) {
    Borrow(canvasType);
    m_UnitDbId = unitDbId, m_UnitId = -1, m_OpUnit = nullptr;
    m_HomeLayout = homeLayout;
    const GameCardDataAdapter* card = GameUser::GetOwnerCharaFromDbIdOrNull(unitDbId);
    if (!card && ScoutArenaMgr::IsCardFromArena()) card = ScoutArenaGameUser::GetOwnerCharaFromDbIdOrNull(unitDbId);
    if (card) SetOugi2Flg(card->POwnerChara()->DataID(), card->POwnerChara()->UseOugi2Skill() ? 1 : 0);
    RequestOpen();
}
void MenuUiStatusUnit::Open(int32_t unitId, int32_t level, eCanvasType canvasType, int32_t awake, int32_t limit,
                            bool maxFlag, bool maxLvOne) {
    if (level <= 0) return;
    Borrow(canvasType);
    m_UnitDbId = -1, m_UnitId = unitId, m_OpUnit = nullptr;
    m_UnitLevel = level, m_UnitAwake = awake, m_UnitLimit = limit, m_MaxFlag = maxFlag, m_MaxLvOne = maxLvOne;
    SetOugi2Flg(unitId, 0);
    RequestOpen();
}
void MenuUiStatusUnit::Open(int32_t unitId, const UserCharaList& unit, eCanvasType canvasType) {
    Borrow(canvasType);
    m_UnitDbId = -1, m_UnitId = unitId, m_OpUnit = std::make_shared<UserCharaList>(unit);
    SetOugi2Flg(unitId, -1);
    RequestOpen();
}

// The header's buttons become the window's own; the form gives them back when it closes. Shown anew while it is open,
// the window has them already.
void MenuUiStatusUnit::Borrow(eCanvasType canvasType) {
    m_CanvasType = canvasType;
    if (this != Instance()) LogWarning("MenuUiStatusUnit::Open : Individual copy invoked. Use Instance instead");
    if (IsOpen()) return;
    m_BackKey.SetInTutorial(Late(this, &MenuUiStatusUnit::BackBtnAction));
    m_BarsOff.Set(true);
}
void MenuUiStatusUnit::TakeHeader() {
    const auto close = Late(this, &MenuUiStatusUnit::Close);
    const auto leave = Late(m_MenuUiStatusUnitForm.Get(),
                            [form = m_MenuUiStatusUnitForm.Get()] { form->RootInOutAnim(false, false); });
    m_Header.Set({.name = HomeResource::eModeType::UNIT_STATUS, .back = close, .home = leave, .shop = close});
}
void MenuUiStatusUnit::GiveHeaderBack() {
    m_BackKey.Clear();
    m_Header.Clear();
    if (auto* header = HomeResource::Instance(); header && MenuMan::FindStackType<SkillInheritanceMenuStack>())
        header->SetInOutAnime(true), header->SetBackBtnEnable(true);
}

void MenuUiStatusUnit::SetOugi2Flg(int32_t charaId, int32_t activating) {
    const ParamChara* chara = GameParam::GetCharaFromDataIdOrNull(charaId);
    m_isOugi2Chara = chara && chara->GetParam(ParamChara::OUGI_2_ID) != 0;
    m_ActivatingOugi = m_isOugi2Chara ? activating : -1;
}

void MenuUiStatusUnit::RequestOpen() {
    if (m_MenuUiStatusUnitForm && m_Step == eCreateStep::NONE) return OpenForm();
    if (!std::exchange(m_CreateFlag, true)) m_Step = eCreateStep::RES_CREATE;
}

void MenuUiStatusUnit::ContMain() {
    if (m_Step == eCreateStep::RES_CREATE) {
        if (!m_MenuUiStatusUnitRes)
            m_MenuUiStatusUnitRes = ResCreate<MenuUiStatusUnitRes>();
        else if (m_MenuUiStatusUnitRes->IsReady())
            m_Step = eCreateStep::FORM_CREATE;
    } else if (m_Step == eCreateStep::FORM_CREATE) {
        if (!m_MenuUiStatusUnitForm) return CreateForm();
        if (!m_MenuUiStatusUnitForm->IsEndInit()) return;
        m_Step = eCreateStep::NONE;
        OpenForm();
    }
    ContExtraWindow();
    m_Fills.Set(IsOpen());
    ContCovered();
}

void MenuUiStatusUnit::ContCovered() {
    const bool open = IsOpenReady(), covered = open && m_Fills.IsCovered();
    SetActiveSpine(open && !covered);
    if (!std::exchange(m_IsCovered, covered) || covered || !open) return;
    // What lay over it leads to this card, too, and makes it the player's face: then it is not sold.
    if (m_UnitDbId > 0 && !ScoutArenaMgr::IsCardFromArena()) m_MenuUiStatusUnitForm->Open(m_UnitDbId);
    SetSellButton();
}

void MenuUiStatusUnit::CreateForm() {
    auto form = m_MenuUiStatusUnitForm = FormCreate<MenuUiStatusUnitForm>();
    form->SetResBase(m_MenuUiStatusUnitRes);
    m_MenuUiStatusUnitRes->SetUi();
    if (ScoutArenaMgr::Instance()->IsCharaInfo) m_IsCloseUnitEditBtn = true;
    form->SetCharacterFavoriteAccess = [this](int64_t id, int16_t favorite, Action task) {
        SetCharacterFavorite(id, favorite, task);
    };
    form->GiveHeaderBack = Late(this, &MenuUiStatusUnit::GiveHeaderBack);
    form->UnitSellAccess = [this](int64_t id) { SellUnit(id); };
    m_MenuUiStatusUnitRes->RootLayout(Root::STATUS)->SetText(0, m_TitleText);
    m_MenuUiStatusUnitRes->SetViewExtraInfoWindow = m_MenuUiStatusUnitRes->SetViewExtraLearnSkillInfoWindow =
        [self = Ref<MenuUiStatusUnit>(this)](int32_t extraKind, int32_t skillKind) {
            if (self && self->IsOpenComplete()) self->m_ExtraReq = {extraKind, skillKind};
        };
}

void MenuUiStatusUnit::ContExtraWindow() {
    if (!m_ExtraReq) return;
    if (!IsOpenReady() || m_UnitDbId < 1) return m_ExtraReq.reset();
    if (!m_ExtraWindowRes) m_ExtraWindowRes = ResCreate<ExtraWindowRes>();
    if (!m_ExtraWindowRes->IsReady()) return;
    if (!m_ExtraWindowForm) {
        m_ExtraWindowForm = FormCreate<ExtraWindowForm>();
        m_ExtraWindowForm->SetResBase(m_ExtraWindowRes);
        m_ExtraWindowRes->SetUi();
        m_ExtraWindowForm->m_MenuUiStatusUnitForm = m_MenuUiStatusUnitForm;
        m_ExtraWindowForm->UpdateView = [form = Ref<MenuUiStatusUnitForm>(m_MenuUiStatusUnitForm)](int64_t id) {
            if (form) form->UpdateInfo(id);
        };
    }
    m_ExtraWindowForm->m_CurUnitDbId = m_UnitDbId;
    if (!m_ExtraWindowForm->IsIdle()) return;
    const auto* card = ScoutArenaMgr::IsCardFromArena() ? ScoutArenaGameUser::GetOwnerCharaFromDbIdOrNull(m_UnitDbId)
                                                        : GameUser::GetOwnerCharaFromDbIdOrNull(m_UnitDbId);
    if (!card) return m_ExtraReq.reset();
    m_ExtraWindowForm->m_LearnCharaId = card->POwnerChara()->LearnSkillCharaDataId();
    const auto [extraKind, skillKind] = *std::exchange(m_ExtraReq, std::nullopt);
    m_ExtraWindowForm->SetViewExtraInfoWindow(static_cast<ExtraWindowForm::eExtraKind>(extraKind), skillKind);
}

void MenuUiStatusUnit::OpenForm() {
    auto& form = *m_MenuUiStatusUnitForm;
    form.SetIsCloseUnitEditBtn(m_IsCloseUnitEditBtn);
    form.Yes_CallBackButtonPush = Yes_CallBackButtonPush, form.No_CallBackButtonPush = No_CallBackButtonPush;
    form.Initialize();
    m_BarsOff.Set(false);  // the form has them now
    TakeHeader();
    form.UpdateOugiFrame();
    const bool owned = m_UnitDbId > 0;
    if (owned && ScoutArenaMgr::IsCardFromArena()) {
        form.OpenScoutArenaChara(m_UnitDbId);
    } else {
        auto* list = MenuListStack::NowArgument();
        form.SetIsTowerBoost(owned && (m_IsTower || (list && list->fromTower)));
        if (owned)
            form.Open(m_UnitDbId);
        else if (m_OpUnit)
            form.Open(m_UnitId, *m_OpUnit);
        else
            form.Open(m_UnitId, m_UnitLevel, m_UnitAwake, m_UnitLimit, m_MaxFlag, m_MaxLvOne),
                form.SetEnablePreviewFlg(m_EnablePreviewFlg);
    }
    SetSellButton();
    m_MenuUiStatusUnitRes->RootLayout(Root::ROCK)->SetButtonVisible(eUiBtnType::Btn03, owned);
}

// --- Closing

void MenuUiStatusUnit::Close() {
    if (IsOpenReady()) m_MenuUiStatusUnitForm->Close();
}
void MenuUiStatusUnit::BackBtnAction() {
    if (!IsOpen() || IsOpenComplete()) Close();
}

bool MenuUiStatusUnit::IsOpen() const { return m_Step != eCreateStep::NONE || IsOpenReady(); }
bool MenuUiStatusUnit::IsOpenComplete() const {
    return m_Step == eCreateStep::NONE && IsOpenReady() && m_MenuUiStatusUnitForm->IsEndInitOpen();
}
bool MenuUiStatusUnit::IsOpenReady() const { return m_MenuUiStatusUnitForm && m_MenuUiStatusUnitForm->IsOpen(); }
bool MenuUiStatusUnit::IsClose() const {
    return m_MenuUiStatusUnitRes && std::ranges::all_of(m_MenuUiStatusUnitRes->m_UiMainObject, [](auto& layout) {
               return layout && layout->ChkInOutAnimOutComp();
           });
}

// --- What callers set

void MenuUiStatusUnit::SetTitleText(const std::string& text) {
    m_TitleText = text;
    if (m_MenuUiStatusUnitForm) m_MenuUiStatusUnitRes->RootLayout(Root::STATUS)->SetText(0, text);
}
void MenuUiStatusUnit::SetYesNoButtonCallBack(Action yes_callback, Action no_callback) {
    Yes_CallBackButtonPush = std::move(yes_callback), No_CallBackButtonPush = std::move(no_callback);
    if (auto& form = m_MenuUiStatusUnitForm)
        form->Yes_CallBackButtonPush = Yes_CallBackButtonPush, form->No_CallBackButtonPush = No_CallBackButtonPush;
}
void MenuUiStatusUnit::SetEnablePreviewFlg(bool flg) {
    m_EnablePreviewFlg = flg;
    if (m_MenuUiStatusUnitForm) m_MenuUiStatusUnitForm->SetEnablePreviewFlg(flg);
}
void MenuUiStatusUnit::UpDateEquipIcon() {
    if (m_MenuUiStatusUnitForm) m_MenuUiStatusUnitForm->UpDataEquipIcon();
}
void MenuUiStatusUnit::ResetCallback() {
    m_SellCompleteAction = m_FavoriteCompleteAction = nullptr;
    SetYesNoButtonCallBack(nullptr, nullptr);
}
void MenuUiStatusUnit::SetActiveSpine(bool active) {
    if (m_MenuUiStatusUnitRes && m_MenuUiStatusUnitRes->m_CardL) m_MenuUiStatusUnitRes->m_CardL->ShowModel(active);
}

// --- Selling, locking, switching the secret skill

void MenuUiStatusUnit::SetSellButton() {
    if (!m_MenuUiStatusUnitRes) return;
    auto* sell = m_MenuUiStatusUnitRes->RootLayout(Root::BUTTON)->GetButton(eUiBtnType::Btn01);
    if (!sell) return;
    sell->SetVisible(m_SellCompleteAction != nullptr);
    if (!m_SellCompleteAction) return;
    sell->ForceOff(GameUser::IsEnableSellUnit(m_UnitDbId));
}

void MenuUiStatusUnit::SetCharacterFavorite(int64_t userCharacterId, int16_t favorite, const Action& task) {
    ComCreate<CharacterSetCharacterFavoriteComAccess>()->SetSendData(userCharacterId, favorite,
                                                                     [this, userCharacterId, task] {
                                                                         if (task) task();
                                                                         if (m_FavoriteCompleteAction)
                                                                             m_FavoriteCompleteAction(userCharacterId);
                                                                     });
}

void MenuUiStatusUnit::SellUnit(int64_t userCharacterId) {
    m_BarsOff.Set(true);
    ComCreate<CharacterSaleCharacterAccessCom>()->SetSendData(
        {userCharacterId},
        [this, userCharacterId] {
            m_BarsOff.Set(false);
            m_MenuUiStatusUnitForm->SetSellComplete();
            if (!m_isMenuListStackDoubled) {
                if (m_SellCompleteAction) m_SellCompleteAction(userCharacterId);
            } else if (auto list = MenuListStack::NowArgument()) {
                list->m_IsReloadAfterSell = true;
            }
        },
        !m_isMenuListStackDoubled);
}

void MenuUiStatusUnit::ComSwitchOugi() {
    ComCreate<CharacterChangeSecretSkillComAccess>()->SetSendData(m_UnitDbId, m_ActivatingOugi == 0 ? 1 : 0, [this] {
        m_ActivatingOugi = GameUser::GetOwnerCharaFromDbId(m_UnitDbId)->POwnerChara()->UseOugi2Skill() ? 1 : 0;
        Tell(ComMes(common_OugiChanged));
        m_MenuUiStatusUnitForm->UpdateOugiFrame();
    });
}
void MenuUiStatusUnit::ShowErrorDialog(int32_t type) {
    ShowQuestion({.text = CharacterChangeSecretSkillAccess::ErrorText(type), .buttons = eAsk::CLOSE});
}

// --- Its stack

void MenuUnitStack::MenuInsert() {
    m_Menu = MenuCreate<MenuUiStatusUnit>();
    MenuCreateMissing<MenuBaseUiStatusEquip>(*this);
    MenuCreateMissing<MenuUiResultEquipReleasePotentail>(*this);
    JobAdd(&MenuUnitStack::ChkReadyMenu);
}
void MenuUnitStack::SetActive(bool active) {
    m_IsActive = active;
    MenuStackBase::SetActive(active);
}

void MenuUnitStack::ChkReadyMenu() {
    if (!m_IsActive || !IsCreate() || HomeUtil::IsErrorPage()) return;  // there the window has gone
    if (auto task = std::exchange(m_Task, nullptr)) return task();
    // Also when the task opened nothing.
    if (!m_Menu->IsOpen() && (!m_Menu->m_MenuUiStatusUnitRes || m_Menu->IsClose())) MenuMan::MenuStackPop(this);
}
