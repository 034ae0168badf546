#include <cstdio>
#include <set>

#include "battle/core/BtlMasterEnums.h"
#include "data/DataKeys.h"
#include "data/master/GameParam.h"
#include "data/master/MasterReaders.h"
#include "data/master/ParamChara.h"
#include "data/master/ParamItem.h"
#include "data/master/ParamSkill.h"
#include "data/messages/GameMessage.h"
#include "data/source/MasterSource.h"
#include "engine/base/Codec.h"
#include "engine/base/Number.h"
#include "engine/base/Path.h"
#include "engine/base/Text.h"
#include "framework/util/MessageBank.h"
#include "tools/content/Content.h"

namespace {
template <class T>
T Must(Result<T> result) {
    if (!result) throw FormatError(result.Error());
    return *result;
}

// The game's own readers must take everything that it will ask for.
void Check(const std::vector<MasterSource::File>& entries) {
    auto find = [&](const std::string& name) -> const Bytes& {
        for (auto& entry : entries)
            if (entry.name == name + ".bytes") return entry.data;
        throw FormatError(name + " is missing");
    };
    for (auto* name : GameMessage::m_MessageFileName) New<MessageBank>()->Setup(find(std::string(name) + "_jp"));
    for (auto& file : MasterFiles()) {
        ByteView data = find(file.name);
        if (file.IsText()) {
            TextTable table(file.name, data.Text());
            std::get<1>(file.reader)(table);
            if (!table.IsEnd()) table.Fail("the game reads no further: has its line in tables.txt a column too many?");
        } else {
            std::get<0>(file.reader)(IntTable(file.name, data));
        }
    }
}

// Ids that other records name must be there.
void CheckReferences() {
    std::set<std::string> missing;  // each once, however many name it
    auto must = [&](bool isThere, const std::string& who, const std::string& what, int32_t id) {
        if (!isThere) missing.insert("\n  " + who + ": there is no " + what + " " + ToText(id));
    };
    auto skill = [&](const std::string& who, int32_t id) {
        must(id < 1 || GameParam::GetSkillFromDataIdOrNull(id), who, "skill", id);
    };
    auto ability = [&](const std::string& who, int32_t id) {
        must(id < 1 || GameParam::GetAbilityFromDataIdOrNull(id), who, "ability", id);
    };
    auto item = [&](const std::string& who, int32_t id) {
        must(id < 1 || GameParam::GetItemFromDataIdOrNull(id), who, "item", id);
    };

    auto fighter = [&](const ParamChara& chara, std::initializer_list<int32_t> skills) {
        const std::string who = chara.m_CardName;
        for (int32_t column : skills) skill(who, chara.m_Param[column]);
        ability(who, chara.m_Param[ParamChara::LEADER_SKILL_ID]);
        for (int32_t column = ParamChara::ABILITY_ID_A; column <= ParamChara::ABILITY_ID_E; column += 2)
            ability(who, chara.m_Param[column]);
    };
    for (int32_t i = 0; i < GameParam::m_ParamCharaMax; ++i) {
        const ParamChara& chara = GameParam::m_ParamChara[i];
        fighter(chara, {ParamChara::HEAT_ACTION_ID, ParamChara::HEAT_ACTION_B_ID, ParamChara::SKILL_ATTACK_ID});
        must(GameParam::GetPersonFromDataIdOrNull(chara.m_Param[ParamChara::PERSONAL_ID]), chara.m_CardName, "person",
             chara.m_Param[ParamChara::PERSONAL_ID]);
        must(GameParam::GetOugiFromDataIdOrNull(chara.m_Param[ParamChara::OUGI_ID]), chara.m_CardName, "ougi",
             chara.m_Param[ParamChara::OUGI_ID]);
        for (int32_t breaks = 0; breaks <= chara.m_Param[ParamChara::LIMIT_BREAK_MAX]; ++breaks)
            must(GameParam::GetUnitLevelMaxParam(chara.m_Param[ParamChara::RARITY], breaks) > 0, chara.m_CardName,
                 "level for limit break", breaks);
    }
    for (int32_t i = 0; i < GameParam::m_ParamEnemyMax; ++i)
        fighter(GameParam::m_ParamEnemy[i],
                {ParamEnemy::HEAT_ACTION_A_ID, ParamEnemy::HEAT_ACTION_B_ID, ParamChara::SKILL_ATTACK_ID});
    for (auto& equip : GameParam::m_ParamEquip) ability(equip.m_Name, equip.GetParam(ParamEquip::ABILITY_ID));
    for (auto& row : GameParam::m_BtlItemGroupList)
        skill("the items of a fight", row[GameParam::eBtlItemGroupItem::SKILL_ID]);
    for (int32_t slot = BtlOtherData::ATK_NORMAL_SKILL_ID; slot <= BtlOtherData::ATK_ATTRIBUTE5_SKILL_ID; ++slot)
        skill("the fight's constants", GameParam::GetBtlOtherData(slot));
    for (auto& row : GameParam::m_CharaStrengthDataList)
        for (size_t column = GameParam::eCharaStrengthListItem::NEED_ITEM_ID; column < row.size(); column += 2)
            item("a level's cost", row[column]);
    for (auto& row : GameParam::m_SoulBoardDataList)
        for (size_t column = GameParam::eSoulBoardItem::NEED_ITEM_1; column < row.size(); column += 2)
            item("a panel's cost", row[column]);
    for (int32_t kind :
         {eItemKind::MAG_STONE, eItemKind::QUEST_POINT, eItemKind::BTL_CONTINUE, eItemKind::CIRCLING_BOOST_DRINK})
        must(GameParam::GetItemFromItemKind(kind)->GetParam(ParamItem::TYPE) == kind, "the game", "item of kind", kind);
    // The rewards of these kinds are shown as the items with these ids.
    for (auto [id, kind] : {std::pair{1, eItemKind::MAG_STONE}, {5, eItemKind::MONEY}, {6, eItemKind::TOKU}})
        must(GameParam::GetItemFromDataId(id)->GetParam(ParamItem::TYPE) == kind, "the game", "such an item", id);
    std::string all;
    for (auto& line : missing) all += line;
    if (!all.empty())
        throw FormatError("the master data do not fit together, or a table has other columns than its record:" + all);
}
}  // namespace

void WriteData(const std::string& target, const std::string& name, ByteView bytes) {
    WriteResult(JoinPath(target, "data/Com/" + name), bytes);
    auto secret = Must(AesEncrypt(Deflate(bytes), Must(FromBase64(DATA_AES_KEY)), Must(FromBase64(DATA_AES_IV))));
    WriteResult(JoinPath(target, "data/Conv/" + std::string(WithoutExtension(name)) + "_conv.bytes"), ToBase64(secret));
}

void PackMaster(const std::string& from, const std::string& to) {
    auto entries = MasterSource::Build(from);
    Check(entries);
    CheckReferences();
    const Bytes pack = MasterSource::Pack(entries);
    const std::string target(FolderOf(to));
    WriteData(target, "Param/bin_pack.bytes", pack);
    std::string columns;  // for the local server
    for (auto& entry : entries)
        if (!entry.columns.empty())
            columns += std::string(WithoutExtension(entry.name)) + " " + Join(entry.columns, " ") + "\n";
    WriteResult(JoinPath(target, "columns"), columns);
    Bytes all = pack;
    for (auto& entry : entries) {
        if (!entry.alone) continue;
        WriteData(target, "Param/" + entry.name, entry.data);
        all.insert(all.end(), entry.data.begin(), entry.data.end());
    }
    // Clients fetch the data again when this changes.
    WriteResult(JoinPath(target, "version"), ToHex(Sha256(all)).substr(0, 8) + "\n");
}
