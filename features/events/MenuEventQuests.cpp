#include "features/events/MenuEventQuests.h"

#include "data/GameClock.h"
#include "features/quest/MenuQuestDetails.h"
#include "net/AskServer.h"
#include "scenes/SceneHome.h"

MenuEventQuests::~MenuEventQuests() = default;

void MenuEventQuests::FormInsert() {
    MenuEventBase::FormInsert();
    m_Road = New<QuestRoad>(this);
    if (!Event()) return;
    m_Road->m_Way.returnScene = GameBattle::eReturnScene::LIMITED_EVENT;
    m_Road->m_Way.questType = eQuestType::OTHER;
    m_Road->m_Way.eventId = Event()->eventId;
    m_Road->m_Way.eventHelpers = true;
    // What the list knows of the quest and the single reply does not.
    m_Road->Convert = Late(this, [this](const QuestRoad::Reply& reply, int64_t userQuestId) {
        auto quest = std::make_shared<MenuQuest2Types::sUserQuestList>();
        if (const Quest listed = GetSelectQuestData(userQuestId)) *quest = *listed;
        quest->Take(reply);
        quest->userQuestId = userQuestId, quest->questKind = 1;
        return quest;
    });
    m_Road->ShowScreen = Late(this, [this](bool shown) {
        ShowForm(shown);
        if (!shown) return;
        MoveForm(true);
        PlayEventBgm();
    });
    m_AutoDrama = AutoDrama();
    m_AutoTutorial = CheckAutoTutorial() && !IsClose();
    if (auto* header = HomeResource::Instance()) {
        header->SetSubLayoutMode(HomeResource::eModeType::EVENT, false);
        header->SetInOutAnime(true);
        header->PushBackHomeEvent = Late(this, &MenuEventQuests::AnimOut);
    }
}

// The fights are over; rewards can still be had.
bool MenuEventQuests::IsClose() const { return Event() && GameClock::ServerNow() > Event()->eventEndDt; }

void MenuEventQuests::ContMain() {
    MenuEventBase::ContMain();
    if (!Event() || !m_Road) return;
    m_BarsOff.Set(m_Road->IsAsking());
    if (m_Step == eStep::INIT) {
        if (!IsFormReady()) return;
        if (!m_AutoDrama.empty()) return PlayDrama(std::exchange(m_AutoDrama, {}), {});
        if (SceneHome::IsSeen()) Begin();
    } else if (m_Step == eStep::DRAMA) {
        m_dramaOnlyMode.Update();
        if (m_dramaOnlyMode.IsFinished()) ReturnFromDrama();
    } else if (m_Step == eStep::IDLE) {
        // The player wants the same fight again, or the next one.
        const int64_t again = std::exchange(GameBattle::m_RetryUserQuestId, -1),
                      next = std::exchange(GameBattle::m_NextUserQuestId2, -1);
        if (const Quest quest = again >= 0 || next >= 0 ? GetSelectQuestData(next >= 0 ? next : again) : nullptr)
            Retry(quest);
    }
}

bool MenuEventQuests::Stands() {
    return !Event() || (m_BaseMode == BASEMODE::MENU_IDLE && IsFormReady() && m_AutoDrama.empty());
}

void MenuEventQuests::Begin() {
    m_Step = eStep::IDLE;
    ShowForm(true);
    MoveForm(true);
    PlayEventBgm();
    if (std::exchange(m_AutoTutorial, false)) ShowGuide();
}

// --- Stories

void MenuEventQuests::PlayDrama(const std::string& start, const std::string& end) {
    m_Step = eStep::DRAMA;
    ShowForm(false);
    m_dramaOnlyMode.PlayReq(start, end);
}
void MenuEventQuests::PlayDramaOnlyQuest(const Quest& quest) {
    m_DramaQuestId = quest->userQuestId;
    PlayQuestDrama(quest);
}
void MenuEventQuests::ReturnFromDrama() {
    m_Step = eStep::INIT;
    if (m_DramaQuestId < 0) return;
    m_Step = eStep::LEFT;
    AskServer<NetQuestClearQuestOp>({.userQuestId = m_DramaQuestId}, this,
                                    [] { SceneHome::Transition(SceneHome::SceneTab::SCENE_EVENT, {}, true); });
}
