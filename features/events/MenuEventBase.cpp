#include "features/events/MenuEventBase.h"

#include "assets/GameSound.h"
#include "data/messages/GameMessage.h"
#include "features/events/ImageName.h"
#include "features/events/MenuEventStack.h"
#include "features/events/UtilEvent.h"
#include "framework/screen/MenuMan.h"
#include "net/ApplyReply.h"
#include "scenes/SceneHome.h"
#include "ui/Ask.h"
#include "ui/WebViewLayoutStack.h"

void MenuEventBase::ComInsert() {
    using Kind = MenuEventStack::eNetEventKind;
    const auto kind = static_cast<int16_t>(MenuEventStack::ToNetEventKind(m_eventType, Kind::CURRENT));
    auto com = New<CommandCom<NetQuestGetQuestOpList>>(NetQuestGetQuestOpList::Keys{kind});
    com->m_TellsRefusal = false;  // its own words for an event that has ended
    com->onSucceeded = Late(this, [this](NetQuestGetQuestOpList::DecodeData& reply) {
        ApplyReply(reply);
        m_List = EventQuestOp::Convert(reply, m_eventType);
    });
    com->onFailed = Late(this, [this] { m_Refused = true; });
    ComAdd(com);
}

void MenuEventBase::ContMain() {
    if (!m_FormsMade || IsOffered() || m_Told || !SceneHome::IsSeen()) return;
    m_Told = true;
    Ask({.text = ComMes(m_Refused ? common_QuestTimeEnd_Error_Event : common_EventMessage016), .buttons = eAsk::OK},
        this, &MenuEventBase::LeaveHome);
}
void MenuEventBase::LeaveHome(eUiBtnType) { SceneHome::Transition(SceneHome::SceneTab::SCENE_HOME); }

// --- Quests

MenuEventBase::Quest MenuEventBase::GetSelectQuestData(int64_t inQuestId) const {
    return m_List.Find([&](auto& quest) { return quest.userQuestId == inQuestId; });
}
MenuEventBase::Quest MenuEventBase::GetSelectQuestDataFromMasterQuestId(int32_t inMQuestId) const {
    return m_List.Find([&](auto& quest) { return quest.mQuestId == inMQuestId; });
}
void MenuEventBase::UnlockQuestFlg(int64_t inQuestId, int32_t inValue) {
    if (auto quest = GetSelectQuestData(inQuestId)) quest->unlockFlg = static_cast<int16_t>(inValue);
}
const NetQuestGetQuestOpList::QuestFolderDateList* MenuEventBase::GetQuestFolderDateList(int32_t folderId) const {
    for (auto& date : m_List.questFolderDateList)
        if (date.folderId == folderId) return &date;
    return nullptr;
}

// --- Pictures, stories, music

std::vector<std::string> MenuEventBase::getTutorialImageList() const {
    std::vector<std::string> images;
    if (auto* event = Event())
        for (int32_t id : {event->eventImageId1, event->eventImageId2, event->eventImageId3, event->eventImageId4,
                           event->eventImageId5})
            if (id > 0) images.push_back(ImageNameExtension::Name(ImageName::Event::eFormat::Tutorial, id));
    return images;
}
void MenuEventBase::ShowTutorialWindow(int32_t urlType) const {
    UtilEvent::ShowTutorialWindow(getTutorialImageList(), urlType);
}
void MenuEventBase::ShowTutorialWindowWithSpecial(int32_t urlType, int32_t eventType) const {
    if (Event()) UtilEvent::ShowTutorialWindowWithSpecial(getTutorialImageList(), urlType, eventType, Event()->eventId);
}

std::string MenuEventBase::CheckAutoDrama(bool prologueFirst) const {
    auto* event = Event();
    if (!event) return {};
    if (event->prologueFlg == AUTOMATIC && (prologueFirst || event->epilogueFlg == 0) &&
        EventDramaModeBase::IsValidDramaId(event->dramaId1))
        return event->dramaId1;
    return event->epilogueFlg == AUTOMATIC && EventDramaModeBase::IsValidDramaId(event->dramaId2) ? event->dramaId2
                                                                                                  : "";
}

void MenuEventBase::PlayEventBgm() const {
    if (auto* sound = GameSound::Instance()) sound->PlayBgm(BgmName());
}
void MenuEventBase::OpenEventPage() const {
    const std::string& url = Event()->campaignUrl;
    if (std::exchange(MenuEventStack::m_OpenEventInfo, false) && !url.empty())
        MenuMan::MenuStackPush(New<WebViewLayoutStack>("", url, true, false));
}

void MenuEventBase::SceneTransition(SceneHomeTypes::SceneTab tab, SceneHome::Argument argument, bool isPrevTransition) {
    AnimOut();
    SceneHome::Transition(tab, argument, isPrevTransition);
}
