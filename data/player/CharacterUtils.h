#pragma once
#include "engine/base/Base.h"

struct UserSupportCharaList;

// Shared questions about the player's owned characters.
class CharacterUtils {
public:
    ENUM(eAttackType, ATTACK, DEFFENSE, RECOVER, ASSISTANCE);
    // What a support adds, in ten-thousandths: by its attack type and the stat (HP, attack, defence), and by its place.
    static constexpr int32_t SupportTypeRate[4][3] = {
        {500, 500, 170}, {500, 170, 500}, {1000, 170, 250}, {670, 330, 330}};
    static constexpr int32_t SupportFrameRate[4] = {10000, 8000, 6000, 4000};
    // What a support in place `pos` adds to a stat (ParamChara::HP, ATTACK, DEFENSE) when its own one is `value`.
    static int32_t GetSupportAdd(int32_t atkType, int32_t item, int32_t pos, int32_t value);

    // How many cards the player may have. What VIP passes add is not bought, and texts show it apart.
    static bool IsCapacityLimited();  // no more can be bought
    static std::string GetCharaCapacityUpMessage(int32_t additionalCapacity);
    static std::string GetCharaCapacityUpAfterText();
    static std::string GetCharaHaveNumText(int32_t haveNum);
    static void UpdateCharaHaveNumText(auto& target, int32_t textNo, int32_t haveNum) {
        target.SetText(textNo, GetCharaHaveNumText(haveNum));
    }

    static bool IsSameDeck(int64_t unitDbId1, int64_t unitDbId2);
    static bool CheckEnableSetSupportCharaInDeck(int64_t baseUnitDbId, int32_t charaId);
    static bool IsSetSupportDeck(int64_t unitDbId);    // it is the support of another card
    static bool IsHaveSupportChara(int64_t unitDbId);  // it has a support
    static bool IsHaveSameSupportChara(int64_t unitDbId1, int64_t unitDbId2);
    // Whether two cards may not stand in one deck: the same character, also by a skill learned from it (-1 = none) ...
    static bool isSameChara_SameSkill(int32_t charaId, int32_t learnCharaId, int32_t charaId2, int32_t learnCharaId2);
    // ... or by a support.
    static bool isSameChara_SupportCharac(int32_t inDeckCharaId, int32_t newCharaId,
                                          const std::vector<UserSupportCharaList>& inDeckCharaSupportList,
                                          const std::vector<UserSupportCharaList>& newCharaSupportList);
    // Shows `len` - 1 characters and an ellipsis of a longer text; a coloured run stays whole.
    static std::string GetShortText(const std::string& str, int32_t len);
};
