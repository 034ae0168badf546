#pragma once
#include "features/events/EventDramas.h"
#include "features/quest/QuestRoad.h"
#include "features/raid/NetRaidCache.h"
#include "features/raid/RaidTopRes.h"
#include "framework/screen/MenuStackBase.h"
#include "game/BackKey.h"
#include "ui/home/HeaderAndBar.h"
#include "ui/home/MenuHomeBase.h"

class RaidTopForm;

class RaidTopMenuStack : public MenuStackBase {
public:
    void MenuInsert() override;
};

// The raid: bosses that the player has called or that others ask him to help with, what he calls them with, and the
// quests that bring it. Every fight begins and ends here.
class RaidTopMenu : public MenuHomeBase {
public:
    void ComInsert() override;
    void ResInsert() override;
    void FormInsert() override;
    void ContMain() override;
    bool Stands() override { return !m_HasEvent || m_Started; }
    static void Reload();  // when the player comes back to the game, or is told that the fights have ended

private:
    using Ui = RaidTopRes::eUI;
    using Tab = SceneHomeTypes::SceneTab;
    void Start();
    void Rest();
    void OfferRelief();
    void LeaveHome();
    void Go(Tab tab, SceneHome::Argument argument = {});

    void PressedRoot(eUiBtnType type);
    void PressedCall(eUiBtnType type);
    void PressedSearch(eUiBtnType type);
    void slide_window_open(Ui window);
    void slide_window_close();
    void open_raid_story_dialog();
    void PlayStory(const std::string& before, const std::string& after, std::function<void()> then = {});
    void ShowInformation();
    void ShowHistory(bool success);
    void ShowParts(bool shown);
    bool IsIdle() const;
    void Reloaded(bool success);
    void Renew();

    void on_click_sally(NetRaid::BossId boss);
    void on_click_result(NetRaid::BossId boss);
    void ShowResult(bool success);
    void on_click_call_boss();
    void BossCalled();
    void OpenSally();
    void AskLevelReset();
    void ResetLevel(eUiBtnType answer);
    void RaiseLevel();

    void SetUpQuests();
    void OpenQuest(int32_t panel);

    bool m_HasEvent = false, m_Epilogue = false, m_Told = false, m_Started = false, m_Playing = false;
    Ptr<RaidTopRes> m_res;
    Ptr<RaidTopForm> m_form;
    Ui m_slideWindowUI = Ui::BG;  // none
    EventDramaPlayer m_dramaPlayer;
    Ptr<QuestRoad> m_Road;
    BackKey m_BackKey;
    WindowPlace m_Place;
    HeaderBack m_HeaderBack;
};
