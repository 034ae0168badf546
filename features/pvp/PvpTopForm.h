#pragma once
#include "features/pvp/ArenaOpponents.h"
#include "features/pvp/PvPMgr.h"
#include "ui/home/HomeFormBase.h"
#include "ui/home/HomeResBase.h"

class EventUiSpine;
class UiDLTexture;

// The arena's front: the player's decks, what a fight costs, and whom he can fight.
class PvpTopRes : public HomeResBase {
public:
    ENUM(eUiObj, BG, BG_BC, BL, BR, TL, CL, CR, CC, NUM);
    PvpTopRes();
    ~PvpTopRes() override;
    void ContLoad() override;
    bool IsResReady() override;
    void Destroy() override;
    GameUiObject& Ui(eUiObj which) const { return *m_UiObjBuf[which]; }

    std::array<Ptr<GameUiObject>, eUiObj::NUM> m_UiObjBuf;
    Ptr<GameUiObject> m_DeckLayout;
    Ptr<ArenaCardRow> m_Cards;
    Ptr<EventUiSpine> m_UiSpine;
    Ptr<UiDLTexture> m_BgTexture;
};

class PvpTopForm : public HomeForm<PvpTopRes>, public PvpTopTypes {
public:
    ENUM(ePress, INTERCEPT_LOG, DECK_EDIT, DECK_NEXT, DECK_PREV, ATTACK_DECK, DEFENCE_DECK, SHOP, MISSION, BATTLE_START,
         RECOVERY_COST, RANKING, INFO);
    std::function<void(ePress)> OnClick;
    std::function<void()> OnClickReload;
    std::function<void(const ArenaOpponentCell&)> OnClickCell;
    std::function<void(const std::vector<UserCharaList>& corps)> OnClickBossSkillIcon;

    void SetActive(bool active) override;
    void ContInitStart() override;
    void ContWaitMain() override;
    void ContRelease() override;
    bool IsShown() const { return m_Shown; }

    void SwitchDeckType(eDeckType type);
    void SwitchDeckNo();
    void UpdateDeckInfo();
    void BattleStartButtonActive();  // as the cost and the choice of an opponent allow
    void ShowCost();
    void ShowRestTime();
    void ShowBonus();
    void SetReloadEnable(bool enable);
    void SetListScroll(bool on) { m_Opponents->SetScroll(on); }
    void ResetOpList() { m_Opponents->Reset(); }  // others are offered now
    void FadeOut() { Fade("go_out", "st_out"); }

    void ShowAtkBonus() { ShowEffect("02", 30); }
    void ShowClassUp() { ShowEffect("01", 8); }
    bool IsEndEffect() const;  // of either

private:
    using Part = PvpTopRes::eUiObj;
    GameUiObject& Ui(Part part) const { return m_Res->Ui(part); }
    void SetTexts();
    void Fade(const char* from, const char* to);
    void ShowEffect(const std::string& number, int32_t sound);

    Ptr<ArenaOpponents> m_Opponents;
    std::string m_Effect;
    bool m_Shown = false, m_IsSpineChange = false;
};
