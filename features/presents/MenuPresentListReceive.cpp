#include <algorithm>

#include "data/master/ParamItem.h"
#include "data/messages/GameMessage.h"
#include "features/presents/MenuPresentList.h"
#include "features/presents/PresentCapacity.h"
#include "features/presents/PresentLayoutForm.h"
#include "features/presents/PresentPanelForm.h"
#include "scenes/SceneHome.h"
#include "ui/Ask.h"

// --- Several at once: what does not fit stays, and the box tells the player afterwards

void MenuPresentList::ItemRewardGet() {
    for (auto& present : m_PresentDataList)
        present->checkFlg = present->recevedFlg != 1 && present->kind != eRewardKind::CHARA;
    SelectPresentGet();
}

void MenuPresentList::CheckAndGet(PresentRules::eCandidates candidates) {
    if (SceneHome::IsTransition() || m_GetComFlg) return;
    auto check = PresentRules::CheckList(m_PresentDataList, candidates, m_AlignmentSequence);
    m_PresentNoGetData = std::move(check.noRoom);
    const bool leftCharacters = !m_PresentNoGetData.empty();
    if (!check.ids.empty()) {
        SetGetTypeFunc(check.all        ? eNoGetType::RECEIVE_ALL_ITEMS
                       : leftCharacters ? eNoGetType::CARD_UNRECEIVED
                                        : eNoGetType::PARTIALLY_UNRECEIVED);
        return PresentGetComStart(std::move(check.ids));
    }
    PanelCheckFlgReset();
    if (!leftCharacters) return TellPresent(913);
    SetAllBtnEnableTouch(true);
    m_JobMode = JOB_MODE::FINISH;
    SetGetTypeFunc(eNoGetType::CARD_UNRECEIVED);
    NotGetPresentFunc();
}

bool MenuPresentList::NotGetCardGetComStart(bool& comStart) {
    comStart = false;
    std::vector<int64_t> ids;
    std::vector<sNotGetItem> rest;
    int64_t sum = 0;
    for (auto& one : m_PresentNoGetData) {
        if (PresentRules::CanGetPresent(one.itemKind, one.itemId, sum + one.count))
            ids.push_back(one.presentId), sum += one.count;
        else
            rest.push_back(one);
    }
    m_PresentNoGetData = rest;
    m_GetPresentCount = static_cast<int32_t>(ids.size());
    if (!ids.empty()) {
        comStart = true;
        PresentGetComStart(std::move(ids));
        if (!rest.empty()) SetGetTypeFunc(eNoGetType::EXTEND_GET_NOT_ALL);
    }
    return rest.empty();
}

// --- The request

void MenuPresentList::PresentGetComStart(int64_t presentsId) {
    if (m_GetComFlg) return;
    m_ChkPresentIdList.clear();
    for (auto& present : m_PresentDataList)
        if (present->checkFlg) m_ChkPresentIdList.push_back(present->userPresentId);
    PresentGetComStart(std::vector{presentsId});
}
void MenuPresentList::PresentGetComStart(std::vector<int64_t> presentsId) {
    if (std::exchange(m_GetComFlg, true)) return;
    m_BackKey.Block();  // nobody leaves before the answer
    auto com = ComCreate<GetPresentAccessCom>();
    com->SetPresentsId(std::move(presentsId), m_BoxKind);
    com->SetFunc = Late(this, &MenuPresentList::ReceiveReply);
    com->SetExpiredFunc = Late(this, &MenuPresentList::ExpiredError);
    m_JobMode = JOB_MODE::PRESENT_GET_COM;
    SetAllBtnEnableTouch(false);
    m_UiScrollList->SetEnableScrollV(false);
    SetRowsActive(false);
}

void MenuPresentList::ReceiveReply(const Records& presentList, const Rewards& rewardList) {
    SetAllBtnEnableTouch(true);
    SetPresentDataListFunc(presentList, rewardList);
    m_PresentLayoutForm->SetActive(false);  // until the window with the rewards has gone
    SetRowsActive(false);
    m_PresentLayoutForm->PresentCount(NotReceivedNum);
    m_PresentLayoutForm->SecretaryUpdate(PresentLayoutForm::eSecretaryBehavior::GET_REWARD_00);
    EndRequest();
}
void MenuPresentList::EndRequest() {
    m_BackKey.Clear();
    m_JobMode = JOB_MODE::PRESENT_GET_RESULT;
}

void MenuPresentList::ExpiredError() {
    m_PresentLayoutForm->SetActive(false);
    SetRowsActive(false);
    Ask({.text = ComMes(common_PresentsHadExpired), .buttons = eAsk::OK}, this, &MenuPresentList::ExpiredTold);
    m_JobMode = JOB_MODE::EXPIRED_ERROR;
}
void MenuPresentList::ExpiredTold() {
    m_GetComFlg = false;
    m_JobMode = JOB_MODE::IDLE;
    GetPresentListFunc();
}

// --- Room for one character

void MenuPresentList::NotGetUnit(std::vector<sNotGetItem> presentData) {
    if (!PresentCapacity::CanExtend()) {
        SetAllBtnEnableTouch(true);
        return PresentCapacity::TellFull(PresentCapacity::eClose::OK);
    }
    PresentCapacity::Offer(this, Late(this, &MenuPresentList::OfferEnded));
    m_PresentNoGetData = std::move(presentData);
    m_JobMode = JOB_MODE::UNIT_NOT_GET;
}
void MenuPresentList::OfferEnded(bool bought) {
    SetAllBtnEnableTouch(true);
    if (!bought) m_PresentNoGetData.clear();
    m_JobMode = bought ? JOB_MODE::CHARA_MAX_CHARGE_COM : JOB_MODE::FINISH;
}

void MenuPresentList::ContCharge() {
    if (!IsLayoutActive() || !IsComReady()) return;
    int64_t sum = 0;
    std::vector<int64_t> ids;
    for (auto& one : m_PresentNoGetData) sum += one.count, ids.push_back(one.presentId);
    if (PresentRules::CanGetPresent(eRewardKind::CHARA, 0, sum)) {
        m_PresentNoGetData.clear();
        return PresentGetComStart(std::move(ids));
    }
    auto rest = m_PresentNoGetData;
    if (!PresentCapacity::CanExtend()) m_JobMode = JOB_MODE::FINISH;
    NotGetUnit(std::move(rest));
}
