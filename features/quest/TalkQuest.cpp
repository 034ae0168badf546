#include "features/quest/TalkQuest.h"

#include "data/messages/GameMessage.h"
#include "features/quest/QuestUnlockWindows.h"
#include "framework/screen/MenuBase.h"
#include "net/ApplyReply.h"
#include "net/AskServer.h"
#include "scenes/SceneHome.h"
#include "story/GameEventScriptCommandList.h"
#include "story/GameEventScriptMain.h"
#include "ui/Ask.h"

using Step = TalkQuest::eTalkQuestStep;

TalkQuest::TalkQuest(MenuBase* screen) : m_Screen(screen) { screen->JobAdd(Late(this, &TalkQuest::ContMain)); }

void TalkQuest::Open(const QuestRoad::Quest& quest) {
    if (m_TalkQuestStep != Step::NONE) return;
    m_Quest = quest;
    Ask({.text = ComMes(common_ReadNewStory)}, this, [this](eUiBtnType answer) {
        if (answer != eUiBtnType::Yes) return;
        m_TalkQuestStep = Step::LOAD;
        GameEventScriptMain::Instance()->SetEventStartReq(
            GameEventScriptUtility::ConvEventNoToFileName(m_Quest->beforeDramaId), false, true);
    });
}

void TalkQuest::ContMain() {
    auto* story = GameEventScriptMain::Instance();
    if (m_TalkQuestStep == Step::LOAD && (story->IsPreInit() || story->IsIdle())) m_TalkQuestStep = Step::CAMERA_MOVE;
    if (m_TalkQuestStep == Step::CAMERA_MOVE && (!MoveCamera || MoveCamera())) {
        story->EventStartReq();
        m_TalkQuestStep = Step::EVENT;
    } else if (m_TalkQuestStep == Step::EVENT && !story->EventPlayFg() && SceneHome::IsSeen()) {
        m_TalkQuestStep = Step::CLEAR_COM;
        AskServer<NetQuestClearQuest>({.userQuestId = m_Quest->userQuestId}, this, &TalkQuest::Cleared);
    }
}

void TalkQuest::Cleared(const NetQuestClearQuest::DecodeData& reply) {
    ApplyReply(reply);
    m_TalkQuestStep = Step::END;
    std::vector<GameUiDialogMain::sRewardList> rewards;
    for (auto& reward : reply.clearRewardList) rewards.push_back({reward.kind, reward.value, reward.count});
    TellQuestRewards(std::move(rewards), "", [] { SceneHome::Transition(SceneHome::GetNowScene(), {}, true); });
}
