#pragma once
#include "presentation/CardGageLayout.h"

class GameCardDataAdapter;
class GameUiObject;
class OwnerChara;
class ParamChara;
class RawImageEx;
class UiEventBoostLayout;
class UiNew02Layout;
struct UserCharaList;

// The face of a character's small card, which screens have in two kinds: what it is told, and how that is drawn.
class CardILayoutBase {
public:
    static constexpr const char* LAYOUT_PATH = "Layout/res_card/Resources/sub_res_card_i_layout_root";
    ENUM(eDispLeaderType, NONE, QUEST, GVG, DISPATCH, ALL);
    ENUM(eDispStatusType, NONE, NAME, LEVEL, LEVEL_TOWER_BOOST, HP, ATK, DEF, SPD, KIZUNA, PANEL_OPEN, COST, TOTAL);
    ENUM(eExSkillStatus, NONE = -1, HAVE, RELEASED, MAX);

    bool GetIsReadyLayout() const { return m_IsReadyLayout; }
    GameUiObject* RootLayout() const { return m_RootLayout; }
    GameUiObject* GageLayout() const { return m_GageLayout ? m_GageLayout->RootLayout() : nullptr; }

    // Taken at the next drawing.
    void SetExSkillStatus(int32_t status) {
        if (status >= eExSkillStatus::NONE && status <= eExSkillStatus::MAX) m_ExSkillStatus = status;
    }
    void SetEquipIconDispFlg(bool flg) { m_EquipIconDisp = flg; }

    void SetDispLayout();  // the sign of the stat that the status line shows
    void SetNumTxt(const std::string& num);
    void SetTouchCharaStatusOpen(bool flg);
    void SetRenderFramePicture(bool shown);
    void SetRenderFrameOnly(bool shown);
    void SetRenderFrameWithExSkill(bool shown);
    void SetLearnCardIconImageVisible(bool shown);

    // Whether the unit leads one of the decks.
    bool IsCorpLeader() const;
    bool IsGvGLeader() const;
    bool IsDispatchLeader() const;

    Ref<RawImageEx> m_Image;
    Ptr<GameUiObject> m_RootLayout;
    Ptr<CardGageLayout> m_GageLayout;
    Ptr<UiNew02Layout> m_NewObject;
    Ptr<UiEventBoostLayout> m_BoostIcon;
    int64_t m_UnitDbid = -1;
    int32_t m_UnitId = -1, m_ExSkillStatus = eExSkillStatus::NONE;
    eDispStatusType m_DispStatus = eDispStatusType::NONE;
    eDispLeaderType m_DispLeaderType = eDispLeaderType::NONE;
    float m_UiCardLongPressTimer = 0;
    bool m_IsReadyLayout = false, m_TouchCharaStatusOpen = false, m_EquipIconDisp = false;

protected:
    ENUM(eStore, PLAYER, SCOUT_ARENA);
    ENUM(eKind, PLAIN, FORM);
    ENUM(eOugi, KEEP, HIDDEN, SHOWN);

    // What is drawn, as plain values. The two kinds of card differ in how they fill it.
    struct View {
        const ParamChara* chara = nullptr;
        const OwnerChara* owner = nullptr;  // of a card that the player has
        eStore store = eStore::PLAYER;
        eKind kind = eKind::PLAIN;
        int32_t stars = 0, exSkill = eExSkillStatus::NONE, ougiIcon = 0;
        const ParamChara* learned = nullptr;  // whose skill the character has learned
        eOugi ougi = eOugi::KEEP;
        bool isNew = false, lock = false, boost = false, bossSkill = false, secondOugi = false, equipNow = false;
    };
    static int32_t ExSkillOf(const GameCardDataAdapter& card);
    void Draw(const View& view);
    void DrawMarks(const View& view);

    // What the status line is written from.
    struct Status {
        const ParamChara* chara;
        const UserCharaList& unit;
        const OwnerChara* owner = nullptr;                               // whose equipment and supports count
        bool towerBoost = false;                                         // its level is not its own
        int32_t levelMax = 0;                                            // below 1: as the tables say
        int32_t hp = -1, atk = -1, def = -1, spd = -1, totalPower = -1;  // given by the screen; else worked out
        bool subPerson = false;
    };
    void WriteStatus(eDispStatusType type, const Status& status);

    void Bind();  // texts and parts at rest
    void ShowBoost(bool shown);
    void ShowNew(bool shown);
    void Release();
    ~CardILayoutBase();
};
