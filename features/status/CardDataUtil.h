#pragma once
#include "features/quest/MenuQuest2Types.h"

class CardILayout;
class GameCardDataAdapter;
class GameUiObject;
struct UserCharaEquipList;
struct UserCharaList;
struct UserCharaSkillList;

// Views of cards that the player does not own, and the boxes that tell of a card's skill attack.
struct CardDataUtil {
    // -1 the card has no extra skills, 0 none is released, 1 some are, 2 everything is at its highest.
    static int32_t GetExSkillStatus(const GameCardDataAdapter& adapter);
    static std::shared_ptr<GameCardDataAdapter> GetUserChara2CardDataAdapter(const UserCharaList& userChara);
    static std::shared_ptr<GameCardDataAdapter> GetReserveUnit2CardDataAdapter(
        const MenuQuest2Types::sReserveUnitList& reserve);
    static UserCharaSkillList CreateUserCharaSkillList(int32_t heat_lvl, int32_t heat2_lvl, int32_t skill_lvl,
                                                       int32_t leader_skill_lvl, int32_t ougi_lvl, int32_t abi_a_lvl,
                                                       int32_t abi_b_lvl, int32_t abi_c_lvl);
    static UserCharaEquipList CreateEquipList(int32_t equId, int32_t equLv, int32_t eqAbLv);

    // The UI message that says where a card is needed that was not to be changed: those about stories, guild wars,
    // the arena, areas and events follow each other. 0: it was refused for another reason.
    static int32_t InUseText(int32_t refusal, int32_t story, int32_t tower);

    // Fill the box and answer it. visibleBtn: with the buttons for extra skills.
    using Box = Ptr<GameUiObject>;
    static Box SetCurrentLearnSkillLayout(Box obj, int64_t cardId, CardILayout* cardLayout, bool visibleBtn);
    static Box SetCurrentLearnSkillLayout(Box obj, CardILayout* cardLayout, bool isRelease, int32_t learnCardId,
                                          int32_t learnSkillId, int32_t learnSkillLv, int32_t exLearnSkillLv,
                                          int32_t rarity);
    static Box SetNextLearnSkillLayout(Box obj, int64_t cardId, CardILayout* cardLayout, bool visibleBtn);
    static Box SetCurrentBtlSkillLayout(Box obj, int64_t cardId);
};
