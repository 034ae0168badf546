#pragma once
#include "engine/base/DateTime.h"
#include "features/quest/MenuQuest2Types.h"

class BoostDtlForm;
class GameUiObject;
class GameUiSpine;
class UiNoticeLayout;
struct UserQuestOpList;

// What the screens of events, raids and other timed things share.
class UtilEvent {
public:
    // --- Names of icons; a number outside their range counts as its nearest end
    static std::string GetRarityTextureName_Large(int32_t rarity);
    static std::string GetRarityTextureName_Small(int32_t rarity);
    static std::string GetAttrTextureName_Large(int32_t attr);
    static std::string GetAttrTextureName_Small(int32_t attr);

    // --- Texts
    static std::string GetItemNumStr(int32_t num);
    static std::string GetItemNumStr(int32_t rewardKind, int32_t num);
    static std::string GetPointNumStr(int32_t itemId);  // owned of an event's points, at most "999999+"
    static int32_t bobTicketNum();                      // the raid's tickets
    static std::string bobTicketNumText();
    static std::string GetPeriodStr_To(DateTime endDt);
    // Red when the player has too little of it, orange when it is reduced.
    static std::string GetCostStr(int32_t quest_cost, int32_t sally_type, int32_t sally_item_id, int32_t cost_down_flg);
    static std::string GetCostStr(const UQstList& replyQuest);

    // --- Pictures that explain: pages without the empty paths; with a page of UrlDefine::eUrlType also a button that
    // opens it.
    static void ShowTutorialWindow(std::vector<std::string> images, int32_t urlType = -1);
    // With a button for the characters who bring a bonus.
    static void ShowTutorialWindowWithSpecial(std::vector<std::string> images, int32_t urlType, int32_t eventType,
                                              int32_t eventId);
    static bool IsTutorialWindowExist();

    // --- Characters
    static Ptr<GameUiSpine> SpineCreate(int32_t spineId, int32_t renderingId);
    static void SpineSetParam(GameUiSpine& spine, int32_t spineId, const std::string& dispId);

    // --- To the lottery
    static Ptr<SceneHomeTypes::sSceneTransitionArgument> CreateGachaArgData(int32_t tranType, int32_t tranId);
    static Ptr<SceneHomeTypes::sSceneTransitionArgument> CreateTicketGachaArgData(int32_t tranId);
    static void SceneTransitionToGacha(const UserQuestOpList& event);
    static void SceneTransitionToScratchEventGacha(int32_t tranType, int32_t tranId);

    // --- Marks
    static Ptr<UiNoticeLayout> InitAchieveNotice(GameUiObject* part, const UserQuestOpList& event);
    static std::vector<int32_t> BoostTypes(const MenuQuest2Types::sUserQuestList& quest);  // BoostDtlForm::eBoostType
    static bool IsBoostDetailEnable(const MenuQuest2Types::sUserQuestList* quest);
    static bool InitBoostDetailForm(BoostDtlForm* form, const MenuQuest2Types::sUserQuestList* quest);
};
