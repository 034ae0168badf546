#include "features/events/scratch/MenuEventScratchGame.h"

#include "assets/GameSound.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameUser.h"
#include "engine/base/Late.h"
#include "features/events/MenuStackEventScratchGame.h"
#include "features/events/NetScratchGameCache.h"
#include "features/gacha/MenuGacha2Types.h"
#include "scenes/SceneHome.h"
#include "ui/Ask.h"
#include "ui/home/HomeResource.h"

using Menu = MenuEventScratchGame;
using Stack = MenuStackEventScratchGame;
using Tab = SceneHomeTypes::SceneTab;

void Stack::MenuInsert() {
    MenuCreate<HomeResource>(MenuType::HEADER);
    MenuCreate<Menu>();
}

Menu::MenuEventScratchGame() {
    if (auto* argument = As<EventQuestOp::sEventQuestTransitionArgument>(SceneHome::NowSceneArgment()))
        m_QuestOpData = argument->userQuestOp;
    m_Event = m_QuestOpData;
}
Menu::~MenuEventScratchGame() = default;

void Menu::ResInsert() {
    auto* cache = NetScratchGameCache::Instance();
    if (m_Event && cache->m_ResDrawScratch)
        (m_ResBase = ResCreate<EventScratchGameRes>())->Setup(Stack::m_ScratchType == Stack::eScratchType::GOLD);
    MenuHomeBase::ResInsert();
}

void Menu::FormInsert() {
    m_Started = true;
    if (!m_ResBase) return;
    auto* cache = NetScratchGameCache::Instance();
    m_Event->scratchPoint = cache->m_ScratchPoint;
    m_FormBase = FormCreate<EventScratchGameForm>();
    m_FormBase->Setup(*m_Event, Stack::m_ScratchType == Stack::eScratchType::GOLD);
    m_FormBase->SetScratchRewardData(*cache->m_ResDrawScratch, cache->m_Count);
    m_FormBase->SetResBase(m_ResBase);
    m_FormBase->OnFinishedToTop = Late(this, [this] {
        EventScratchGameForm::m_FastRepeatFlag = false;
        SceneHome::PrevTransition();
    });
    m_FormBase->OnFinishedToHome = Late(this, [this] { Leave(Tab::SCENE_HOME); });
    m_FormBase->OnFinishedToGacha = Late(this, [this] {
        auto argument = New<MenuGacha2Types::sPrevArgData>();
        argument->gachaType = MenuGacha2Types::eGachaType::RARE, argument->gachaId = m_Event->tranId;
        Leave(Tab::SCENE_GACHA, argument, true);
    });
    // The new draw waits in the cache; the way back still leads to the event.
    m_FormBase->OnFinishedToRetry = Late(this, [] { SceneHome::Transition(Tab::SCENE_SCRATCH_GAME, {}, true); });
    m_FormBase->OnRequestRepeat = Late(this, &Menu::DrawNext);
    m_HeaderHidden.Set(true);
}

void Menu::ContRelease() {
    m_Started = false;
    m_HeaderHidden.Set(false);
    MenuHomeBase::ContRelease();
}

void Menu::ContMain() {
    if (!m_Started || m_Shown) return;
    if (!m_FormBase) {  // nobody has drawn a card
        if (!SceneHome::IsSeen() || SceneHome::IsTransition()) return;
        m_Shown = true;
        return SceneHome::PrevTransition();
    }
    if (!m_FormBase->InitForm() || !SceneHome::IsSeen()) return;
    m_Shown = true;
    GameSound::Instance()->PlayBgm(eBgm::EVENT_SCRATCH_GAME);
    m_FormBase->Open();
}

void Menu::Leave(Tab tab, SceneHome::Argument argument, bool is_prev_transition) {
    EventScratchGameForm::m_FastRepeatFlag = false;
    m_QuestOpData = nullptr;
    SceneHome::Transition(tab, argument, is_prev_transition);
}

// --- The next card of the quick game

void Menu::DrawNext() {
    m_prevScratchPoint = GameUser::GetOwnerItemNumFromDbId(m_Event->itemId3);
    auto com = ComCreate<EventScratchDrawScratchCom>();
    com->SendData(m_Event->eventId, static_cast<int16_t>(Stack::m_ScratchType), 1);
    com->SetScratchRewardFunc(Late(this, &Menu::Drawn));
    com->m_WaitsForMessage = true;
    com->onFailed = Late(this, &Menu::DrawFailed);
}
void Menu::Drawn(const ScratchCard::Reply& reply) {
    m_Event->scratchPoint += GameUser::GetOwnerItemNumFromDbId(m_Event->itemId3) - m_prevScratchPoint;
    m_FormBase->SetScratchRewardData(reply, 1);
    m_FormBase->Open();
}
// The event is over.
void Menu::DrawFailed() {
    Ask({.text = ComMes(common_EventMessage016), .buttons = eAsk::OK}, this,
        [this](eUiBtnType) { Leave(Tab::SCENE_HOME); });
}
