#include "features/cards/MenuAllCardList2.h"

#include "data/player/GameUser.h"
#include "features/cards/AllCardListLayoutForm.h"
#include "features/cards/CardListAccess.h"
#include "features/cards/CardListLayoutRes.h"
#include "features/cards/CharacterSaleCharacterAccess.h"
#include "features/cards/GetBookCharacterListComAccess.h"
#include "features/cards/MultiCorpListLayoutForm.h"
#include "features/cards/MultiCorpListOugi.h"
#include "features/deck/EquipSlipOnEquipAccessCom.h"
#include "features/skills/MenuStackSoulBoardTopTypes.h"
#include "features/status/MenuUiStatusUnit.h"
#include "scenes/GameSceneBase.h"
#include "scenes/SceneHome.h"
#include "story/GameTuto.h"
#include "story/TutoCommandStepList.h"

using Tab = SceneHome::SceneTab;
using Mode = MenuListStack::eUseListType;
using Tuto = GameTuto::eTutoDef;

// --- Loading

void MenuAllCardList2::ComInsert() {
    const auto& list = *m_List;
    m_isNeedOugiPanel = list.use == Mode::MULTI_CORP && list.tab == Tab::SCENE_GVG_ORG;
    if (m_isNeedOugiPanel)
        ComCreate<GetBookCharacterListComAccess>()->CompTask = [self = Ref<MenuAllCardList2>(this)](auto& reply) {
            if (self) self->m_bookCharaList = reply.characterList;
        };
}
void MenuAllCardList2::ResInsert() {
    m_ListLayoutRes = ResCreate<CardListLayoutRes>();
    if (m_isNeedOugiPanel && m_bookCharaList) m_ougiLayoutRes = ResCreate<MultiCorpListOugiLayoutRes>();
    MenuHomeBase::ResInsert();
}

void MenuAllCardList2::FormInsert() {
    auto& list = *m_List;
    const Ref<MenuAllCardList2> self = this;
    auto* status = MenuUiStatusUnit::Instance();
    switch (list.use) {
        case Mode::MULTI_CORP:
        case Mode::SCOUTARENA_CORP:
        case Mode::FAVORITE_CHARA:
            m_ListLayoutForm = FormCreate<MultiCorpListLayoutForm>();
            if (m_ougiLayoutRes) {
                auto panel = FormCreate<MultiCorpListOugiLayoutForm>();
                panel->SetResBase(m_ougiLayoutRes);
                m_ListLayoutForm->SetOugiLayoutForm(panel);
            }
            break;
        case Mode::ALL_LIST: {
            auto form = FormCreate<AllCardListLayoutForm>();
            m_ListLayoutForm = form;
            if (status)
                status->SetSellCompleteAction([form = Ref<AllCardListLayoutForm>(form)](int64_t dbid) {
                    if (form) form->UnitSell_at_Status(dbid);
                });
            break;
        }
        default:
            m_ListLayoutForm = FormCreate<CardListLayoutForm>();
    }
    CardListLayoutForm& form = *m_ListLayoutForm;
    form.SetResBase(m_ListLayoutRes);
    form.CheckSelectable = list.mayJoin;
    form.DecideAction = [self] {
        if (self) self->DecideAction();
    };
    form.CharaPossessionCharge = [self](std::function<void()> done) {
        if (self) self->ComCreate<GameCharacterChargeCharacterMaxAccessCom>()->ComEndFunc = std::move(done);
    };
    form.EquipPossessionCharge = [self](std::function<void()> done) {
        if (self) self->ComCreate<UserEquipChargeEquipMaxCom>()->ComEndFunc = std::move(done);
    };
    form.SellAccess = [self](const std::vector<int64_t>& ids, MenuListStack::eBtnTab tab, std::function<void()> done) {
        if (self) self->SellAccess(ids, tab, std::move(done));
    };
    form.EquipAccess = [self](int64_t chara, const std::vector<int64_t>& equips, std::function<void()> done) {
        if (self) self->EquipAccess(chara, equips, std::move(done));
    };
    if (m_Stack->IsOver()) {
        m_HeaderBack.Set(Late(this, &MenuAllCardList2::Leave));
        m_BackKey.Set(Late(this, &MenuAllCardList2::Leave));
    }
    if (status)
        status->SetFavoriteCompleteAction([form = Ref<CardListLayoutForm>(m_ListLayoutForm)](int64_t dbid) {
            if (form) form->UnitFavorite_at_Status(dbid);
        });
    auto* tutorial = GameTuto::Instance();
    if (tutorial && (tutorial->ChkPlayId(Tuto::STEP_TUTO_FLAG051) || tutorial->ChkPlayId(Tuto::STEP_TUTO_FLAG008)))
        form.SetActive(false);
}

// --- Each frame

void MenuAllCardList2::ContMain() {
    if (!m_ListLayoutForm) return;
    if (m_ListLayoutForm->GetReady() && !m_UpdateFlag && GameUser::IsNeedUpdateLastCharacterData()) {
        m_UpdateFlag = true;
        ComCreate<NetCharacterChkCharacterCom>();
    }
    ContTutorial();
    if (m_ougiLayoutRes && m_ListLayoutForm->GetReady() && std::exchange(m_List->byOugi, false))
        m_ListLayoutForm->SetOugiSelect(true, true);
}

void MenuAllCardList2::ContTutorial() {
    using Wait = TutoCommandStepList::eTutoCommandStepDef;
    auto* tutorial = GameTuto::Instance();
    if (!tutorial || !(tutorial->ChkPlayId(Tuto::STEP_TUTO_FLAG051) || tutorial->ChkPlayId(Tuto::STEP_TUTO_FLAG008) ||
                       tutorial->ChkPlayId(Tuto::STEP_TUTO_FLAG004)))
        return;
    const int32_t wait = tutorial->GetStepScriptNeedInput();
    if (wait == Wait::STEP_UNIT_EDIT_UNIT_SELECT_WAIT) {
        m_ListLayoutForm->SetActive(true);
        m_ListLayoutForm->SetIsChkPanelTouchFlg_Tutorial(false);
        m_ListLayoutForm->SetTouchEnable(true);
        tutorial->SetStepScriptNext();
    } else if (wait == Wait::STEP_UNIT_EDIT_MULTI_EDIT_ENTER_WAIT) {
        m_ListLayoutForm->SetFooterButtonEnable(eUiBtnType::Btn00, true);
    }
}

void MenuAllCardList2::ContRelease() {
    if (m_ListLayoutForm && !GameSceneBase::ChkErrorAccess()) m_ListLayoutForm->KeepCells();
    m_ListLayoutForm = nullptr;
    m_HeaderBack.Clear();
    m_BackKey.Clear();
    MenuListStack::m_Lists.Remove(m_List);
}
void MenuAllCardList2::UpdateListByExSkill() {
    if (m_ListLayoutForm) m_ListLayoutForm->UpdateListByExSkill();
}

// --- The choice

void MenuAllCardList2::DecideAction() {
    const auto chosen = m_ListLayoutForm->ReturnArry();
    if (m_Stack->IsOver()) return m_Stack->Choose(chosen);
    MenuStackSoulBoardTopTypes::Open(chosen.at(0));
}
void MenuAllCardList2::Leave() {
    m_ListLayoutForm->SetRootLayoutInOutAnim(false, true);
    m_ListLayoutForm->EndStep();
    m_Stack->Choose({});
}

// --- Requests

void MenuAllCardList2::SellAccess(const std::vector<int64_t>& sell_list, MenuListStack::eBtnTab inNowTab,
                                  std::function<void()> task) {
    if (inNowTab == MenuListStack::eBtnTab::EQUIP_LIST)
        ComCreate<EquipSaleEquipAccessCom>()->SetSendData(sell_list, std::move(task));
    else
        ComCreate<CharacterSaleCharacterAccessCom>()->SetSendData(sell_list, std::move(task), true);
}
void MenuAllCardList2::EquipAccess(int64_t selectCharaId, const std::vector<int64_t>& equip_list,
                                   std::function<void()> task) {
    EquipSlipOnEquipAccessCom::Equips equips{};
    std::copy_n(equip_list.begin(), std::min(equip_list.size(), equips.size()), equips.begin());
    ComCreate<EquipSlipOnEquipAccessCom>()->SetSendData(selectCharaId, equips, std::move(task), {});
}
