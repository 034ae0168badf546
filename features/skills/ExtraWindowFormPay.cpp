// The way from a step to its payment: the choice of a card, the question, the request and its effect.
#include "assets/GameSound.h"
#include "data/master/GameParam.h"
#include "data/master/ParamChara.h"
#include "data/master/ParamItem.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerChara.h"
#include "engine/scene/SceneObject.h"
#include "features/cards/MenuListStack.h"
#include "features/skills/ExtraWindowForm.h"
#include "features/skills/MenuSoulBoardTopTypes.h"
#include "features/skills/MenuStackOpenExtraSkillAccess.h"
#include "features/skills/SkillLearnWindow.h"
#include "features/skills/soulboard/SoulBoardTopForm.h"
#include "features/status/MenuUiStatusUnit.h"
#include "features/status/MenuUiStatusUnitForm.h"
#include "framework/screen/MenuMan.h"
#include "game/UtilGame.h"
#include "scenes/SceneHome.h"
#include "ui/Ask.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/home/HomeBottomButton.h"
#include "ui/home/HomeResource.h"

namespace {
using Btn = eUiBtnType;
using Tab = SceneHome::SceneTab;
using Skill = GameCardDataAdapter::SkillKind;
enum { CARD, ITEM };

void ShowHeader(bool shown) {
    auto* header = HomeResource::Instance();
    if (!header) return;
    header->SetButtonActive(shown);
    if (!shown) header->SetBackBtnEnable(true);
}

const char* EffectOf(Skill kind) {
    switch (kind) {
        case Skill::LEADERSKILL:
            return "e";
        case Skill::OUGI:
            return "a";
        case Skill::HEATACTION:
            return "c";
        case Skill::SKILLATTACK:
        case Skill::SKILLATTACK_LEARN:
            return "d";
        default:
            return "b";
    }
}
}  // namespace

void ExtraWindowForm::CallbackUse(Args args) {
    if (!IsIdle()) return;
    m_UseItem = args.BtnType() == Btn::Btn00 ? static_cast<int16_t>(args.Id()) : int16_t(-1);
    if (m_UseItem < 0) return;
    SetMode(m_UseItem == ITEM ? JOB_MODE::EXTRA_SELECT_DIALOG : JOB_MODE::EXTRA_SELECT);
    if (m_UseItem == CARD) ChooseCard();
    for (auto& box : m_Res->m_ExtraItemObject) box->SetButtonEnableTouchAndGray(Btn::Btn00, false);
}

// --- The card that is used up

// The windows and their hosts would be seen over the list.
void ExtraWindowForm::ShowBelowList(bool shown) {
    if (m_SkillLearnWinForm) m_SkillLearnWinForm->SetActive(shown);
    if (m_MenuUiStatusUnitForm) m_MenuUiStatusUnitForm->SetVisible(shown);
    m_Res->m_ExtraInfoObject->SetActive(shown && m_OpenInfoDialogFlg);
    m_Res->m_ExtraSelectObject->SetActive(shown && m_OpenSelectDialogFlg);
}

void ExtraWindowForm::ChooseCard() {
    const bool learned = m_SkillKind == LEARN_SKILL_INDEX && m_LearnCharaId > 0;
    AskCards({.use = CardList::eUseListType::LIMIT_BREAK,
              .limits = &MenuSoulBoardTopTypes::CallbackUnitSelectFilter,
              .offered = learned ? GameUser::GetSameCharaOwnerCharaIdListFromId(m_LearnCharaId)
                                 : GameUser::GetSameCharaOwnerCharaDbIdListFromDbId(m_CurUnitDbId),
              .showBelow = Late(this, &ExtraWindowForm::ShowBelowList)},
             this, [this](const std::vector<int64_t>& chosen) {
                 const auto* card = chosen.empty() ? nullptr : GameUser::GetOwnerCharaFromDbIdOrNull(chosen[0]);
                 if (card && card->POwnerChara()->FavoriteFlag() != 1) {
                     m_SelectLBUnitDbId = chosen[0];
                     return SetMode(JOB_MODE::EXTRA_SELECT_DIALOG);
                 }
                 SetItemButtonIdle();
                 SetMode(JOB_MODE::IDLE);
             });
}

// --- Each frame

void ExtraWindowForm::ContPayment() {
    switch (m_JobMode) {
        case JOB_MODE::EXTRA_SELECT_DIALOG:
            if (m_CntStepMain++ == 0) AskToPay();
            return;
        case JOB_MODE::START_COM:
            return ExecExtraSkillOpen();
        case JOB_MODE::START_DIRECT_ANIM:
            return StartExtraSkillDirectAnime();
        case JOB_MODE::WAIT_DIRECT_ANIM:
            if (!m_Res->m_ExtraSkillDirectObject->ChkLayerAnimePlayingSibling(m_AnimeName))
                SetMode(JOB_MODE::WAIT_DIRECT_END);
            return;
        case JOB_MODE::WAIT_DIRECT_END:
            if (m_CntStepMain == 0) m_Res->m_ExtraSkillDirectObject->SetActive(false);
            if (++m_CntStepMain >= 20) SetMode(JOB_MODE::CLEAR);
            return;
        case JOB_MODE::CLEAR:
            m_Res->m_ExtraInfoObject->SetInOutAnimOutReq();
            m_OpenInfoDialogFlg = false;
            return SetMode(JOB_MODE::CLEAR_END);
        case JOB_MODE::CLEAR_END:
            return ContClearEnd();
        default:
            return;
    }
}

// --- The question

void ExtraWindowForm::AskToPay() {
    m_NoCloseWindow = true;
    const std::string price = UtilGame::GetMoneyMsgIcon(m_ComExtraMoney);  // nothing else here tells it
    std::string question;
    if (m_UseItem == ITEM) {
        const auto* item = GameParam::GetItemFromDataIdOrNull(m_itemId);
        const std::string count = ComMes(common_ItemNum, {m_Row ? m_Row->NeedItem1Num : 1});
        question = ComMes(common_ExUseConfirm, {(item ? item->GetItemName() : std::string()) + count, price});
    } else {
        const auto* card = GameUser::GetOwnerCharaFromDbId(m_SelectLBUnitDbId)->POwnerChara()->GetMasterParam();
        question = ComMes(common_ExUseCardsConfirm, {card ? card->GetRarityString() : std::string(),
                                                     card ? card->GetCardName() : std::string(), price});
    }
    Ask({.text = question}, this, &ExtraWindowForm::Decided);
}
void ExtraWindowForm::Decided(eUiBtnType answer) {
    m_NoCloseWindow = false;
    if (answer == Btn::Yes) return SetMode(JOB_MODE::START_COM);
    ShowHeader(true);
    if (m_SoulBdForm) m_SoulBdForm->SetForceActive(true);
    if (m_SkillLearnWinForm) m_SkillLearnWinForm->SetActive(true);
    SetItemButtonIdle();
    SetMode(JOB_MODE::IDLE);
}

// --- The request

void ExtraWindowForm::ExecExtraSkillOpen() {
    auto stack = New<MenuStackOpenExtraSkillAccess>();
    stack->m_CharaId = m_CurUnitDbId;
    stack->m_ExtraSkillId = m_ComExtraId;
    stack->m_useCharaId = m_UseItem == ITEM ? 0 : m_SelectLBUnitDbId;
    stack->m_useItem = m_UseItem;
    stack->m_UseMoney = m_ComExtraMoney;
    stack->DecideFunc = [self = Ref<ExtraWindowForm>(this)](bool success, int32_t) {
        if (self) self->Answered(success);
    };
    MenuMan::MenuStackPush(stack);
    SetMode(JOB_MODE::WAIT_COM);
}
void ExtraWindowForm::Answered(bool success) {
    if (!success) {
        SetItemButtonIdle();
        return SetMode(JOB_MODE::IDLE);
    }
    UpDataCurrentUnit();
    for (auto& update : {UpdateView, LearnUpdateView})
        if (update) update(m_CurUnitDbId);
    if (m_SoulBdForm) {
        m_SoulBdForm->UpDataCurrentUnit();
        m_SoulBdForm->UpDataCurrendUnitToCell();
        m_SoulBdForm->SetUnit(true);
    }
    SetMode(JOB_MODE::START_DIRECT_ANIM);
}

// --- What the player sees of it

void ExtraWindowForm::StartExtraSkillDirectAnime() {
    const bool add = m_ExtraKind == eExtraKind::EXTRA_ADD;
    const SkillKind kind = EX_SKILL_KIND_LIST[m_SkillKind];
    auto& effect = *m_Res->m_ExtraSkillDirectObject;
    effect.SetCanvasType(GameUiObject::eCanvasType::OVER);
    effect.Root()->SetLastSibling();
    effect.SetActive(true);
    if (add || (kind != SkillKind::LEADERSKILL && kind != SkillKind::OUGI))
        m_AnimeName = std::string("sw_anim_m_soul_logo_extra_") + (add ? "add_" : "lv_up_") + EffectOf(kind) +
                      "_img_m_soul_bg_obi";
    GameSound::Instance()->PlaySeSys(add ? eSeSys::CHARA_GENKAI : eSeSys::CHARA_SKILL_UP);
    if (!m_AnimeName.empty()) effect.SetSibilingLayerAnime(m_AnimeName, "s_00", "e_00", false);
    SetMode(JOB_MODE::WAIT_DIRECT_ANIM);
}

void ExtraWindowForm::ContClearEnd() {
    if (m_Res->m_ExtraInfoObject->ChkInOutAnimPlayingAll()) return;
    UpDataCurrentUnit();
    if (m_SkillLearnWinForm) m_SkillLearnWinForm->UpdateUI(*m_CurUnit);
    HideInfo();
    if (auto* header = HomeResource::Instance()) header->SetButtonActive(true);
    if (!m_OpenSelectDialogFlg) {
        HideSelect();
        return SetMode(JOB_MODE::IDLE);
    }
    for (int32_t i = 0; i < ExtraWindowRes::BTN_NUM; ++i) {
        bool enable = false;
        SetBtnStatus(*(m_SelectMode == eExtraKind::EXTRA_ADD ? m_Res->m_BtnExtraAddObject
                                                             : m_Res->m_BtnExtraUpObject)[size_t(i)],
                     SelectData(m_SelectMode, i, enable), m_SelectMode);
    }
    SetMode(JOB_MODE::START_SELECT);
}
