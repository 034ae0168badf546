// GameParam: names and icons of rewards, texts of missions.
#include "data/master/GameParam.h"
#include "data/master/ParamArea.h"
#include "data/master/ParamChara.h"
#include "data/master/ParamFeature.h"
#include "data/master/ParamItem.h"
#include "data/master/RichCut.h"
#include "data/messages/GameMessage.h"

std::string GameParam::GetRewardNameFromRewardKind(int32_t kind, int32_t value, bool isEquipSolutionName) {
    switch (kind) {
        case eRewardKind::ITEM:
        case eRewardKind::SMARTPHONE: {
            const ParamItem* item = GetItemFromDataIdOrNull(value);
            return item ? item->m_Name : "";
        }
        case eRewardKind::CHARA: {
            const ParamChara* chara = GetCharaFromDataIdOrNull(value);
            return chara ? chara->GetCardName() : "";
        }
        case eRewardKind::MAG_STONE:
            return GameMessage::GetComMes(common_Name003);
        case eRewardKind::MONEY:
            return GameMessage::GetComMes(common_Name001);
        case eRewardKind::TOKU:
            return GameMessage::GetComMes(common_Name004);
        case eRewardKind::EQUIP: {
            const ParamEquip* equip = GetEquipFromEquipIdOrNull(value);
            return !equip ? "" : isEquipSolutionName ? equip->m_Name : equip->m_NameUnsettled;
        }
        case eRewardKind::MEDAL:
            return GameMessage::GetComMes(common_Name007);
        case eRewardKind::HOSTESS: {
            const ParamSalonHostess* hostess = GetSalonHostess(value);
            return hostess ? hostess->m_Name : "";
        }
        case eRewardKind::STORE:
            return GetTennantFromDataId(value)->m_TennantName;
        case eRewardKind::EV_BONUS_POINT:
            return GameMessage::GetComMes(common_Name013);
        case eRewardKind::COLLECTION: {
            const ParamLegionCollection* collection = GetLegionCollectionFromId(value);
            return collection ? CutName(collection->m_Name, 13) : "";
        }
        default:
            return "";
    }
}

int32_t GameParam::GetRewardIconFromRewardKind(int32_t kind, int32_t value) {
    switch (kind) {
        case eRewardKind::ITEM:
        case eRewardKind::SMARTPHONE: {
            const ParamItem* item = GetItemFromDataIdOrNull(value);
            return item ? item->GetParam(ParamItem::PICTURE_ID) : 0;
        }
        case eRewardKind::CHARA:
            return 26;
        case eRewardKind::MAG_STONE:
            return 1;
        case eRewardKind::MONEY:
            return 2;
        case eRewardKind::TOKU:
            return 3;
        case eRewardKind::MEDAL:
            return 10;
        case eRewardKind::HOSTESS:
            return 7;
        case eRewardKind::STORE:
            return 25;
        case eRewardKind::EV_BONUS_POINT:
            return 185;
        default:
            return 0;
    }
}

std::string GameParam::GetQuestMissionText(int32_t id, int32_t value, bool line) {
    if (id < 1) return "";
    int32_t message = common_QuestClearMissionText_001 + id;
    TextArgs args = {value};
    switch (id) {
        case 1:
            if (value < 1)
                args.clear();
            else
                message = common_BattleAttain_001b;
            break;
        case 5:
            args = {GameMessage::GetComMes(27 + value)};
            break;
        case 7:
        case 13:
            args = {GetPersonFromDataId(value)->GetFullName()};
            break;
        case 9:
            args = {GameMessage::GetComMes(24 + value)};
            break;
        case 12:
            args = {GameMessage::GetComMes(752 + value)};
            break;
    }
    std::string text = GameMessage::GetComMes(message, args);
    return line ? Replace(text, "\n", "") : text;
}

std::string GameParam::CutName(const std::string& name, int32_t len) {
    const RichCut input(ToUtf16(name));
    const size_t limit = static_cast<size_t>(std::max(len, 0));
    const size_t plain = RichCut::Visible(ToUtf16(Replace(name, "\n", "")));
    if (limit >= plain) return name;
    std::u16string result = input.Runs().empty() ? input.Text().substr(0, limit) : u"";
    size_t from = 0;
    for (auto& run : input.Runs()) {
        const std::u16string piece = result + input.Part(from, run.open);
        if (RichCut::Visible(piece) >= limit) {
            result = RichCut::CutVisible(piece, limit);
            break;
        }
        // Whatever the colour was, the short name shows it in yellow.
        result = piece + u"<color=yellow>" + input.Part(run.text, run.close) + std::u16string(RichCut::CLOSE);
        if (RichCut::Visible(result) >= limit) break;
        from = run.after;
    }
    if (RichCut::Visible(result) < plain) result += u'…';
    return FromUtf16(result);
}
