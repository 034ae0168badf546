#pragma once
#include "features/guild/MenuGuildTournamentTypes.h"
#include "features/guild/tournament/GuildTournament.h"
#include "framework/screen/MenuStackBase.h"
#include "ui/home/MenuHomeBase.h"
#include "ui/home/PartsRes.h"

class MenuGuildTornamentStack : public MenuStackBase {
public:
    void MenuInsert() override;
};

class MenuGuildTournamentRes : public PartsRes {
public:
    enum ePart { BG, BRACKET, PLATE };  // as many plates as there are places
    MenuGuildTournamentRes();
};

// The tournaments of the three guild leagues, page by page. A touch opens a guild, or the log of a match.
class MenuGuildTournament : public MenuHomeBase, public MenuGuildTournamentTypes {
public:
    void ComInsert() override;
    void ResInsert() override;
    void FormInsert() override;
    void ContMain() override;
    void ContRelease() override;
    void SetActive(bool active) override;
    void MenuPrev();  // the guild that was opened is gone
    void SetRenderFlg(bool shown);

private:
    enum eZone { HEAVEN, STRONG, NEW, ZONES };
    using ePart = MenuGuildTournamentRes::ePart;
    GameUiObject& Ui(ePart part) const { return (*m_Res)[part]; }
    void Request(int32_t zone);
    void Take(const NetDisputeGetTournamentInfo::DecodeData& reply);
    void TellItsEnd();

    void ShowZone();
    void ShowPage();
    void ShowPlate(int32_t place);
    void Pressed(eUiBtnType type);
    void PressedPlate(int32_t place);
    bool Lock();  // false: it is locked already

    Ptr<MenuGuildTournamentRes> m_Res;
    std::optional<GuildTournament> m_Tournament;
    int32_t m_Zone = HEAVEN, m_Page = 0;
    float m_Locked = 0;  // seconds
    bool m_Asks = false, m_Covered = true;
};
