#pragma once
#include "engine/base/Math.h"
#include "scenes/HomeMenuBase.h"

class GameNetStepBase;

// The developer menu over the home scene: changes what the player has on the server, and shows the tables.
class MenuDebug : public HomeMenuBase {
public:
    ENUM(ePageType, TOP_PAGE, RESOURCE, CHARA_CARD, ITEM_LIST, PLAYER_INFO, OWNER_CARD, SALON, AREA, TENANT,
         ARENA_UNLOCK, NUM);
    ENUM(eAccessStep, NONE, EDIT_RESOURCE, USER_PARAM, GET_CHARA_CARD, GET_OWNER_CARD, GET_OWNER_ITEM, ADD_ITEM,
         ADD_PLAYER_EXP, ADD_CARD_EXP, GET_SALON_INFO, RESET_HOSTESS, ADD_TENANT, UNLOCK_AREA, NUM);

    explicit MenuDebug(SceneHome* scene_base);
    static void Toggle();  // opens it, or goes back to where it was opened
    void ContMain() override;
    void OnGUI() override;
    void SetPageTypeReq(ePageType page) { m_PageTypeReq = page; }
    void SetAccessStepReq(eAccessStep step) { m_AccessStepReq = step; }

private:
    struct Resource;
    struct Request;
    struct Row {
        int32_t id;  // its place in the table
        std::string text;
    };
    static const Resource RESOURCES[];
    static const Request REQUESTS[];
    static bool IsOpen();

    void ContAccess();
    void DrawPage();
    void DrawTop();
    void DrawResources();
    void DrawCards();
    void DrawItems();
    void DrawPlayer();
    void DrawOwnCards();
    void DrawSalon();
    void DrawArea();
    void DrawTenants();
    bool BackButton(float height = 9);
    // Where `selected` is given, its row is marked, and another one may be pressed.
    static void DrawList(float x, const std::vector<Row>& rows, Vec2& position, int32_t* selected = nullptr);
    // What has been chosen, and the button that gets it.
    void DrawChosen(const std::string& title, const std::string& chosen, const std::string& get, eAccessStep step);

    Ptr<GameNetStepBase> m_Access;  // of the step that runs
    Vec2 m_ScrCharaCardList, m_ScrOwnerCardList, m_ScrTenantList;
    std::string m_InputAddMoney = "1000000", m_InputAddVirtues = "10000", m_InputAddMagicStoneFree = "10000",
                m_InputAddMagicStonePay = "10000", m_InputAddSallyPoint = "100", m_InputAddPlayerExpNum = "0",
                m_InputAddCardExpNum = "0";
    int32_t m_CntPageType = -1;
    // Changes that wait for the next request.
    int64_t m_AddMoney = 0, m_AddVirtues = 0, m_AddSallyPoint = 0, m_AddMagicStoneFree = 0, m_AddMagicStonePay = 0;
    int32_t m_SelectCardId = -1, m_SelectItemId = -1, m_AddItemNum = 1, m_SelectOwnerCardListId = -1, m_AddTenantId = -1;
    int16_t m_UnlockAreaId = 0;
    ePageType m_PageType = ePageType::TOP_PAGE, m_PageTypeReq = ePageType::TOP_PAGE;
    eAccessStep m_AccessStep = eAccessStep::NONE, m_AccessStepReq = eAccessStep::NONE;
    static inline int64_t s_Frame = -1;  // the last one in which it ran
};
