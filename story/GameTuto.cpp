#include "story/GameTuto.h"

#include "battle/core/BtlMasterEnums.h"
#include "data/master/GameParam.h"
#include "framework/screen/MenuMan.h"
#include "net/ApplyReply.h"
#include "net/GameNetGeneral.h"
#include "net/commands/User.h"
#include "story/TutoPlayMain.h"
#include "ui/home/HomeBottomButton.h"
#include "ui/home/HomeResource.h"

GameTuto::GameTuto() : m_PlayMain(New<TutoPlayMain>()) { m_TutoClearList.fill(eClearFg::CLEAR); }
GameTuto::~GameTuto() = default;
GameTuto* GameTuto::Create() {
    m_Instance = New<GameTuto>();  // nothing is left of an earlier run
    return m_Instance;
}

// --- What the player has cleared

void GameTuto::SetTutoListSave(const std::vector<TutorialList>& list) {
    m_TutoClearList.fill(eClearFg::CLEAR);
    for (auto& open : list) SetClearFg(open.tutorialId - 1, eClearFg::NOT_CLEAR);
    // One character looks otherwise until his chapter has been played.
    auto& constants = GameParam::m_BtlOtherDataList;
    if (constants.size() <= BtlOtherData::TUTO_MORWICK_OLD_TEXTURE_NO) return;
    GameParam::SetChangeCharaTextureNo(constants[BtlOtherData::TUTO_MORWICK_TARGET_TEXTURE_NO],
                                       ChkTutoMorwickOld() ? constants[BtlOtherData::TUTO_MORWICK_OLD_TEXTURE_NO] : -1);
}

bool GameTuto::SetClearAccessReq(int32_t id, bool access) {
    if (id == -1) id = m_TutoPlayId;
    if (id < 0 || id >= eTutoDef::NUM || (!access && ChkClear(id))) return false;
    m_ClearAccessFg = false;
    if (m_TutoClearAccessReq == -1)
        m_TutoClearAccessReq = id;
    else if (m_TutoClearAccessReq != id && !std::ranges::count(m_TutoClearAccessNext, id))
        m_TutoClearAccessNext.push_back(id);
    return true;
}

void GameTuto::ContTutoClearAccess() {
    if (m_StepClearAccess == eStepClearAccess::NONE) {
        m_StepClearAccess = eStepClearAccess::WAIT;
        TutoAccess = [this](int32_t id, std::function<void()> completed) { Report(id, std::move(completed)); };
        TutoAccess(m_TutoClearAccessReq, [this] { m_StepClearAccess = eStepClearAccess::COMP; });
    } else if (m_StepClearAccess == eStepClearAccess::COMP) {
        SetClearFg(m_TutoClearAccessReq, eClearFg::CLEAR);
        m_StepClearAccess = eStepClearAccess::NONE;
        m_TutoClearAccessReq = -1;
        if (m_TutoClearAccessNext.empty()) {
            m_ClearAccessFg = true;
        } else {
            m_TutoClearAccessReq = m_TutoClearAccessNext.front();
            m_TutoClearAccessNext.erase(m_TutoClearAccessNext.begin());
        }
    }
}

void GameTuto::Report(int32_t id, std::function<void()> completed) {
    auto stack = std::make_shared<Ref<MenuStackBase>>();
    GameNetCallbacks callbacks;
    callbacks.m_CallbackInit = [id] { return New<NetUserEditTutorialData>(NetUserEditTutorialData::Keys{id + 1}); };
    callbacks.m_CallbackComp = [self = Ref<GameTuto>(this), stack, completed](GameNetPostBase& command) {
        auto& reply = static_cast<NetUserEditTutorialData&>(command).data;
        ApplyReply(reply);
        if (self) completed();
        MenuMan::MenuStackPop(*stack);
        if (auto tell = self ? std::exchange(self->ComAccessFunc, nullptr) : nullptr) {
            std::vector<sRewardList> rewards;
            for (auto& reward : reply.rewardList) rewards.push_back({reward.kind, reward.value, reward.count});
            tell(rewards);
        }
        return GameNetStepBase::eAccessStat::COMPLETE;
    };
    // The error page follows, and after it the server's list tells what is still open.
    callbacks.m_CallbackError = [self = Ref<GameTuto>(this)](GameNetPostBase&) {
        if (self) self->DropReports();
        return GameNetCallbacks::eFailure::ERROR_PAGE;
    };
    Ptr<MenuStackBase> made = New<GameNetGeneralStackBase>(std::move(callbacks));
    *stack = made;
    MenuMan::MenuStackPush(made);
}

void GameTuto::DropReports() {
    m_TutoClearAccessReq = -1;
    m_TutoClearAccessNext.clear();
    m_StepClearAccess = eStepClearAccess::NONE;
}

// --- The one that plays

void GameTuto::Request(int32_t id, int32_t start_step) {
    m_TutoReqId = id;
    m_TutoStartScriptStep = start_step;
    m_BackKey.SetInTutorial(Late(m_PlayMain.Get(), &TutoPlayMain::CallbackAndroidBackBtn));
}

bool GameTuto::SetStartReq(int32_t id, int32_t start_step, bool forced) {
    if (id < 0 || id >= eTutoDef::NUM || m_TutoPlayId != -1) return false;
    if (!forced && m_TutoClearList[id] != eClearFg::NOT_CLEAR) return false;
    Request(id, start_step);
    return true;
}
bool GameTuto::ForceStartReq(int32_t id) {
    if (id < 0 || id >= eTutoDef::NUM) return false;
    Request(id, -1);
    return true;
}

void GameTuto::InitPlayStart() {
    if (m_TutoReqId == -1) return;
    // Again: the change of screen has taken it.
    m_BackKey.SetInTutorial(Late(m_PlayMain.Get(), &TutoPlayMain::CallbackAndroidBackBtn));
    m_PlayMain->SetDisableNext(false);
    m_StepPlayMainReq = eStepPlayMain::INIT_START;
    m_TutoPlayId = std::exchange(m_TutoReqId, -1);
    m_StepPlayMain = eStepPlayMain::NONE;
    m_ClearAccessFg = false;
}

void GameTuto::ContUpdate() {
    if (m_TutoPlayId == -1 && m_TutoReqId != -1) InitPlayStart();
    if (m_TutoPlayId != -1) ContPlayUpdate();
    if (m_TutoClearAccessReq != -1) ContTutoClearAccess();
}

void GameTuto::ContPlayUpdate() {
    m_StepPlayMain = m_StepPlayMainReq;
    bool done = false;
    switch (m_StepPlayMain) {
        case eStepPlayMain::INIT_START:
            m_PlayMain->InitPlayStart(m_TutoPlayId, m_TutoStartScriptStep);
            m_TutoPlayFg = done = true;
            break;
        case eStepPlayMain::WAIT_LOAD_BIN:
            done = m_PlayMain->ContWaitLoadBinary();
            break;
        case eStepPlayMain::CONT_MAIN:
            done = m_PlayMain->ContPlayUpdate();
            break;
        case eStepPlayMain::WAIT_CLEAR_ACCESS:
            done = m_TutoClearAccessReq == -1;
            break;
        case eStepPlayMain::FINISH:
            SetPlayFinish();
            break;
        default:
            break;
    }
    if (done) m_StepPlayMainReq = static_cast<eStepPlayMain>(m_StepPlayMain + 1);
}

int32_t GameTuto::GetStepScript() const { return m_PlayMain->GetStepScript(); }
int32_t GameTuto::GetStepScriptNeedInput() const { return m_PlayMain->GetStepScriptNeedInput(); }
bool GameTuto::IsBusy() const { return m_TutoPlayFg && IsReady() && !m_PlayMain->IsWaiting(); }
bool GameTuto::DisableNext() const { return m_PlayMain->DisableNext(); }
void GameTuto::SetDisableNext(bool disable) { m_PlayMain->SetDisableNext(disable); }
bool GameTuto::IsActiveTutorialLayout() const { return m_PlayMain->IsActiveTutoLayout(); }
void GameTuto::SetStepScriptNext() { m_PlayMain->SetStepScriptNext(); }
void GameTuto::SetStepScriptReq(int32_t stepRequest) { m_PlayMain->SetStepScriptReq(stepRequest); }

void GameTuto::SetPlayFinish() {
    m_TutoPlayId = -1;
    m_TutoPlayFg = false;
    m_PlayMain->ContRelease();
    if (m_TutoReqId == -1) m_BackKey.Clear();
}

void GameTuto::SetPlayForcedTermination() {
    m_TutoPlayFg = false;
    m_StepPlayMain = m_StepPlayMainReq = eStepPlayMain::NONE;
    m_TutoPlayId = m_TutoReqId = -1;
    m_BackKey.Clear();
    DropReports();
}
