/*
 * Turns one player's record from a reply into the flat entry that the follow, follower, block and
 * search lists have in common.
 */
#include "data/player/MenuBaseFriendListTypes.h"

#include "data/Records.h"

// Leaves eachOtherFlag, newFlg and the fields that the derived entries add alone, so the caller
// fills these. SetNew compares with createDate and therefore has to run after this.
void MenuBaseFriendListTypes::sBaseFollowList::Set(const UserDataList& user) {
    userId = user.userId;
    userName = user.userName;
    playerLevel = user.playerLevel;
    lastAccessDate = user.lastAccessDate;
    profile = user.profile;
    guildId = user.guildId;
    guildName = user.guildName;
    createDate = user.createDate;
    legionId = static_cast<int16_t>(user.legionId);
    // The ids themselves are dropped and just their number stays: a list of three ids gives 3.
    vipOverlapNum = static_cast<int32_t>(user.vipIdList.size());
    SetLeader(user.leaderCharaList);
}

void MenuBaseFriendListTypes::sBaseFollowList::SetLeader(const UserCharaList& leader) {
    const UserCharaSkillList& skills = leader.normalSkillList;
    const std::pair<int16_t*, int32_t> fields[] = {{&mCharaId, leader.mCharaId},
                                                   {&awaken, leader.awaken},
                                                   {&transcends, leader.transcends},
                                                   {&levelMax, leader.levelMax},
                                                   {&level, leader.level},
                                                   {&heatActionSkillLv, skills.heatActionSkillLv},
                                                   {&heatActionSkill2Lv, skills.heatActionSkill2Lv},
                                                   {&skillAttackLv, skills.skillAttackLv},
                                                   {&leaderAbilityLv, skills.leaderAbilityLv},
                                                   {&abilityALv, skills.abilityALv},
                                                   {&abilityBLv, skills.abilityBLv},
                                                   {&abilityCLv, skills.abilityCLv},
                                                   {&abilityDLv, skills.abilityDLv},
                                                   {&abilityELv, skills.abilityELv}};
    // One cast for the whole table narrows the values to the 16-bit fields, so each must be below
    // 32768 to arrive unchanged. A new field also needs a pair in the table, or it stays at 0.
    for (auto [field, value] : fields) *field = static_cast<int16_t>(value);
}
