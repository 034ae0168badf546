#include "features/events/scoutarena/ScoutArenaDeckEdit.h"

#include "data/messages/GameMessage.h"
#include "data/player/ScoutArenaGameUser.h"
#include "features/pvp/InterceptLogWindow.h"
#include "framework/screen/MenuMan.h"
#include "net/commands/ScoutArena.h"
#include "ui/GameUiObject.h"

void EventScoutArenaDeckEditMenuStack::MenuInsert() {
    CreateHeaderAndBar(*this);
    HomeWindowStack::MenuInsert();
}
Ptr<HomeWindowForm> EventScoutArenaDeckEditMenuStack::CreateForm() {
    auto form = New<EventScoutArenaDeckEditMenuForm>();
    form->SwitchDeckTypeTop = SwitchFunc;
    return form;
}

EventScoutArenaDeckEditMenuForm::EventScoutArenaDeckEditMenuForm()
    : ArenaDeckEditForm({.arena = eArena::SCOUT,
                         .layout = "m_event_scout_top/root_m_event_scout_deckedit_cl",
                         .list = CardList::eUseListType::SCOUTARENA_CORP,
                         .tab = SceneHomeTypes::SceneTab::SCENE_SCOUT_ARENA_TOP,
                         .decks = ScoutArenaGameUser::ScoutArenaCorps(),
                         .attackNo = ScoutArenaGameUser::m_SelectScoutArenaRaidCorpsNo,
                         .defenceNo = ScoutArenaGameUser::m_SelectScoutArenaInterCeptCorpsNo}) {}

void EventScoutArenaDeckEditMenuForm::ShowTexts() {
    const std::pair<int32_t, std::string> texts[] = {
        {0, UiMes(ui_PvPTopDeckEditBtn)},      {1, UiMes(ui_PvPBattleAutoSettingTxt)},
        {2, Corps(eKind::ATTACK).m_CorpsName}, {3, Corps(eKind::DEFENCE).m_CorpsName},
        {4, LeaderSkill(eKind::ATTACK)},       {5, LeaderSkill(eKind::DEFENCE)},
        {6, UiMes(ui_PvPTopDeckEditBtn)}};
    for (auto& [text, words] : texts) Window().SetText(text, words);
    Window().SetBtnText(eUiBtnType::Btn01, UiMes(ui_PvPTopLogBtn));
}
void EventScoutArenaDeckEditMenuForm::Save(eKind kind) { Send<NetScoutArenaEditCorps>(kind); }
void EventScoutArenaDeckEditMenuForm::PushSpecialBtn() {
    MenuMan::MenuStackPush(New<ScoutArenaInterceptLogWindowMenuStack>());
}
