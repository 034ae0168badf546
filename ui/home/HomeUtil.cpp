#include "ui/home/HomeUtil.h"

#include "assets/LayoutCache.h"
#include "data/GameDefine.h"
#include "data/master/GameParam.h"
#include "data/master/ParamChara.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameUser.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"
#include "engine/canvas/CanvasImage.h"
#include "engine/canvas/CanvasRect.h"
#include "engine/canvas/CanvasText.h"
#include "framework/layout/LayoutUGUIUtility.h"
#include "framework/layout/TexUVList.h"
#include "framework/screen/MenuMan.h"
#include "game/UtilGame.h"
#include "scenes/ErrorPageStackBase.h"
#include "scenes/GameSceneBase.h"
#include "scenes/SceneHomeTypes.h"

bool HomeUtil::IsErrorPage() { return GameSceneBase::ChkErrorAccess() || MenuMan::FindStackType<ErrorPageStackBase>(); }

// --- Rewards

void HomeUtil::GetRewardTexture(eRewardKind kind, int32_t id, RawImageEx* image) {
    switch (kind) {
        case eRewardKind::CHARA:
            return LayoutCache::GetIconChara(GameParam::GetCharaFromDataId(id)->GetSpineNo(), image);
        case eRewardKind::EQUIP:
            return LayoutCache::GetIconItem(GameParam::GetEquipFromDataId(id)->GetParam(ParamEquip::ICON_NO), image);
        case eRewardKind::MEDAL:
            return LayoutCache::GetIconItem(4, image);
        case eRewardKind::ITEM:
        case eRewardKind::MAG_STONE:
        case eRewardKind::MONEY:
        case eRewardKind::TOKU:
        case eRewardKind::HOSTESS:
        case eRewardKind::STORE:
            return LayoutCache::GetIconItem(GameParam::GetRewardIconFromRewardKind(kind, id), image);
        default:
            return LayoutCache::GetIconItem(0, image);
    }
}

int64_t HomeUtil::GetRewardNumNow(eRewardKind kind, int32_t id) {
    switch (kind) {
        case eRewardKind::ITEM:
            return GameUser::GetOwnerItemNumFromDbId(id);
        case eRewardKind::CHARA:
            return GameUser::GetOwnerCharaNumFromDbId(id);
        case eRewardKind::MAG_STONE:
            return GameUser::AllStone();
        case eRewardKind::MONEY:
            return GameUser::m_Money;
        case eRewardKind::TOKU:
            return GameUser::m_Toku;
        case eRewardKind::EQUIP:
            return GameUser::GetOwnerEquipNumFromDataId(id);
        default:
            return 0;
    }
}

std::optional<std::string> HomeUtil::GetRewardHaveNumText(eRewardKind kind, int32_t id) {
    constexpr int32_t MEDAL_ITEM = 24;
    const auto capped = [&](int64_t most) { return UtilGame::GetNumberMsgCommaPlus(GetRewardNumNow(kind, id), most); };
    switch (kind) {
        case eRewardKind::ITEM:
            return GameUser::GetHaveNumText(id);
        case eRewardKind::MEDAL:
            return GameUser::GetHaveNumText(MEDAL_ITEM);
        case eRewardKind::CHARA:
            return capped(GameDefine::ITEM_NUM_SHOW_MAX);
        case eRewardKind::MAG_STONE:
            return capped(GameDefine::STONE_HAVE_MAX);
        case eRewardKind::MONEY:
            return capped(GameDefine::MONEY_HAVE_MAX);
        case eRewardKind::TOKU:
            return capped(GameDefine::TOKU_HAVE_MAX);
        default:
            return {};
    }
}

void HomeUtil::SetItemText(eRewardKind kind, int32_t value, int32_t count, std::string& name, std::string& num) {
    switch (kind) {
        case eRewardKind::CHARA:
            name = GameParam::GetCharaFromDataId(value)->GetFullName();
            break;
        case eRewardKind::EQUIP:
            name = GameParam::GetEquipFromDataId(value)->m_Name;
            break;
        case eRewardKind::ITEM:
        case eRewardKind::MAG_STONE:
        case eRewardKind::MONEY:
        case eRewardKind::TOKU:
        case eRewardKind::HOSTESS:
        case eRewardKind::STORE:
            name = GameParam::GetRewardNameFromRewardKind(kind, value, true);
            break;
        default:
            return;
    }
    num = kind == eRewardKind::MONEY ? UtilGame::GetMoneyMsgComma(count, false) : ToText(count);
}

void HomeUtil::SetItemTexture(eRewardKind kind, int32_t value, int32_t& textureId) {
    textureId = GameParam::GetRewardIconFromRewardKind(kind, value);
}

// --- Numbers made of pictures

void HomeUtil::SetNumberImage(const Digits& images, int64_t value, const std::string& slice_name,
                              TexUVListManager* uvList, bool left_aligne) {
    if (value < 0 || !uvList) return;
    const size_t digits = ToText(value).size(),
                 hidden = left_aligne ? images.size() - std::min(images.size(), digits) : 0;
    for (size_t i = 0; i < images.size(); ++i) {
        const bool shown = left_aligne ? i >= hidden : i < digits;
        if (RawImageEx* image = images[i]) {
            LayoutUGUIUtility::ShowSlice(image, uvList, Replace(slice_name, "{0:00}", ToTextPadded(value % 10, 2)));
            image->SetEnabled(shown);
        }
        if (i >= hidden) value /= 10;
    }
}

void HomeUtil::SetNumberImage(const Digits& single_image, const Digits& double_image, int64_t value,
                              const std::string& slice_name, TexUVListManager* uvList, bool left_aligne) {
    for (const Digits* row : {&single_image, &double_image})
        for (auto& image : *row)
            if (image) image->SetEnabled(false);
    if (value < 100) SetNumberImage(value < 10 ? single_image : double_image, value, slice_name, uvList, left_aligne);
}

// --- Texts

namespace {
// Writes the text anew, one character after the other; visit(line, index) at each character that begins a line.
template <class F>
void WalkLines(CanvasText* box, F visit) {
    const std::string whole = box->Text();
    const float width = box->Owner()->GetRect() ? box->Owner()->GetRect()->Width() : 0;
    std::string line;
    int32_t count = 1, index = 0;
    for (size_t at = 0; at < whole.size();) {
        const size_t from = at;
        const bool feed = NextCharacter(whole, at) == '\n';
        const std::string letter = whole.substr(from, at - from);
        box->SetText(feed ? "" : line + letter);
        if (feed || (box->PreferredWidth() > width && !line.empty())) {
            line = feed ? "" : letter;
            if (!visit(++count, index)) break;
        } else {
            line += letter;
        }
        index += Units(letter);
    }
    box->SetText(whole);
}
}  // namespace

int32_t HomeUtil::GetTextLineNum(CanvasText* text) {
    int32_t lines = 1;
    if (text) WalkLines(text, [&](int32_t line, int32_t) { return lines = line; });
    return lines;
}

int32_t HomeUtil::GetTextTargetLineIndex(CanvasText* text, int32_t target_line) {
    if (!text) return -1;
    int32_t last = Units(text->Text()) - 1;
    WalkLines(text, [&](int32_t line, int32_t index) {
        if (line <= target_line) return true;
        last = index - 1;
        return false;
    });
    return last;
}

const char* HomeUtil::GetTranScene(int32_t tranType) {
    using Type = SceneHomeTypes::eSceneTranType;
    switch (tranType) {
        case Type::SCENE_SHOP_PAYMENT:
        case Type::SCENE_SHOP_ITEM:
        case Type::SCENE_SHOP_GUILD:
        case Type::SCENE_SHOP_LIMIT:
            return "ショップへ";
        case Type::SCENE_QUEST_STORY:
        case Type::SCENE_QUEST_CHARA:
        case Type::SCENE_QUEST_EVENT:
        case Type::SCENE_QUEST_SUB:
            return "クエストへ";
        case Type::SCENE_GACHA_RARE:
        case Type::SCENE_GACHA_TOKU:
        case Type::SCENE_GACHA_ITEM:
            return "ガチャへ";
        case Type::SCENE_ARENA:
            return "闘技場へ";
        case Type::SCENE_ACHIEVEMENT:
            return "課題へ";
        case Type::SCENE_GUILD:
            return "ギルドへ";
        case Type::SCENE_GVG:
            return "抗争画面へ";
        case Type::SCENE_RAID:
            return "レイドへ";
        case Type::SCENE_SALON:
            return "サロンへ";
        default:
            return nullptr;
    }
}

void HomeUtil::SetUpperLowerText(std::string& text, int32_t new_num, int32_t base_num) {
    if (new_num > base_num) text = ComMes(common_UnitParamUpper, {text + "↑"});
    if (new_num < base_num) text = ComMes(common_UnitParamLower, {text + "↓"});
}

void HomeUtil::SetStringCorpsTotalPower(int32_t power, std::string& text) {
    text = UtilGame::GetNumberMsgComma(power) + text;
}
