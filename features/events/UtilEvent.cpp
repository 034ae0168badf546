#include "features/events/UtilEvent.h"

#include "data/master/ParamChara.h"
#include "data/master/ParamItem.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameUser.h"
#include "engine/base/Number.h"
#include "features/events/SpecialCharaWindow.h"
#include "features/gacha/MenuGacha2Types.h"
#include "features/raid/NetRaidCache.h"
#include "framework/screen/MenuMan.h"
#include "game/UtilGame.h"
#include "scenes/SceneHome.h"
#include "story/MenuTutoPictureStack.h"
#include "ui/BoostForms.h"
#include "ui/GameUiSpine.h"

using Tran = SceneHomeTypes::eSceneTranType;

// --- Names of icons

std::string UtilEvent::GetRarityTextureName_Large(int32_t rarity) {
    return "img_c_parts_rare_class_" + ToTextPadded(std::clamp(rarity, 0, 3) + 1, 3);
}
std::string UtilEvent::GetRarityTextureName_Small(int32_t rarity) {
    return "img_c_parts_rare_class_b_" + ToTextPadded(std::clamp(rarity, 0, 3) + 1, 3);
}
std::string UtilEvent::GetAttrTextureName_Large(int32_t attr) {
    return "img_c_parts_ico_style_l_" + ToTextPadded(std::clamp(attr, 0, 5), 2);
}
std::string UtilEvent::GetAttrTextureName_Small(int32_t attr) {
    return "img_c_parts_ico_style_" + ToTextPadded(std::clamp(attr, 0, 5), 2);
}

// --- Texts

std::string UtilEvent::GetItemNumStr(int32_t num) { return ComMes(common_ItemNum, {num}); }
std::string UtilEvent::GetItemNumStr(int32_t rewardKind, int32_t num) {
    return rewardKind == eRewardKind::MONEY ? UtilGame::GetMoneyMsgComma(num, false) : GetItemNumStr(num);
}
std::string UtilEvent::GetPointNumStr(int32_t itemId) {
    constexpr int32_t MOST = 999999;
    const int32_t owned = GameUser::GetOwnerItemNumFromDbId(itemId);
    return owned > MOST ? "999999+" : UtilGame::GetNumberMsgComma(owned);
}

int32_t UtilEvent::bobTicketNum() {
    auto* raid = NetRaidCache::raidEventList();
    return raid ? GameUser::GetOwnerItemNumFromDbId(raid->chargeItemId) : 0;
}
std::string UtilEvent::bobTicketNumText() {
    const int32_t num = bobTicketNum();
    return num > 999 ? "999+" : ToText(num);
}

std::string UtilEvent::GetPeriodStr_To(DateTime endDt) {
    return ComMes(common_EventTermUntil, {endDt.Month(), endDt.Day(), endDt.Hour(), endDt.Minute()});
}

std::string UtilEvent::GetCostStr(int32_t quest_cost, int32_t sally_type, int32_t sally_item_id,
                                  int32_t cost_down_flg) {
    if (quest_cost < 1) return "-";
    const std::string cost = ToText(quest_cost);
    const int32_t stock = sally_type == 1 ? GameUser::GetOwnerItemNumFromDbId(sally_item_id) : GameUser::m_Stamina;
    if (stock < quest_cost) return "<color=#ff0000>" + cost + "</color>";
    return cost_down_flg == 1 ? "<color=#ff9a48>" + cost + "</color>" : cost;
}
std::string UtilEvent::GetCostStr(const UQstList& replyQuest) {
    auto* raid = NetRaidCache::raidEventList();
    return GetCostStr(replyQuest.cost, replyQuest.sallyType, replyQuest.sallyItemId, raid ? raid->costDownFlg : 0);
}

// --- Pictures that explain

void UtilEvent::ShowTutorialWindow(std::vector<std::string> images, int32_t urlType) {
    std::erase(images, "");
    if (images.empty()) return;
    MenuMan::MenuStackPush(urlType < 0 ? New<MenuTutoPictureStack>(std::move(images))
                                       : New<MenuTutoPictureStack>(std::move(images), urlType));
}
void UtilEvent::ShowTutorialWindowWithSpecial(std::vector<std::string> images, int32_t urlType, int32_t eventType,
                                              int32_t eventId) {
    constexpr int32_t SPECIAL = 2;
    std::erase(images, "");
    if (images.empty()) return;
    MenuMan::MenuStackPush(New<MenuTutoPictureStack>(std::move(images), urlType, [eventType, eventId](int32_t button) {
        if (button == SPECIAL) MenuMan::MenuStackPush(New<SpecialCharaWindowMenuStack>(eventType, eventId));
        return false;
    }));
}
bool UtilEvent::IsTutorialWindowExist() { return MenuMan::FindStackType<MenuTutoPictureStack>(); }

// --- Characters

Ptr<GameUiSpine> UtilEvent::SpineCreate(int32_t spineId, int32_t renderingId) {
    auto spine = New<GameUiSpine>(renderingId);
    std::string asset, model;
    ParamChara::GetSpineNameFromSpineNo(asset, model, spineId);
    spine->InitModelStartAssetbundle(model, asset);
    return spine;
}
void UtilEvent::SpineSetParam(GameUiSpine& spine, int32_t spineId, const std::string& dispId) {
    spine.SetNextAnimeType(GameUiSpine::eCharaAnimeType::WAIT, true);
    spine.SetDispPos(spineId, dispId);
    spine.ContMain();
}

// --- To the lottery

namespace {
SceneHome::Argument GachaArgument(MenuGacha2Types::eGachaType type, int32_t id) {
    auto argument = New<MenuGacha2Types::sPrevArgData>();
    argument->gachaType = type, argument->gachaId = id;
    return argument;
}
}  // namespace

SceneHome::Argument UtilEvent::CreateGachaArgData(int32_t tranType, int32_t tranId) {
    using Type = MenuGacha2Types::eGachaType;
    return GachaArgument(tranType == Tran::SCENE_GACHA_LIMIT    ? Type::LIMIT
                         : tranType == Tran::SCENE_GACHA_STEPUP ? Type::STEP_UP
                         : tranType == Tran::SCENE_GACHA_ITEM   ? Type::TICKET
                                                                : Type::RARE,
                         tranId);
}
SceneHome::Argument UtilEvent::CreateTicketGachaArgData(int32_t tranId) {
    return GachaArgument(MenuGacha2Types::eGachaType::TICKET, tranId);
}
void UtilEvent::SceneTransitionToGacha(const UserQuestOpList& event) {
    SceneTransitionToScratchEventGacha(event.tranType, event.tranId);
}
void UtilEvent::SceneTransitionToScratchEventGacha(int32_t tranType, int32_t tranId) {
    SceneHome::Transition(SceneHome::SceneTab::SCENE_GACHA, CreateGachaArgData(tranType, tranId));
}

// --- Marks

Ptr<UiNoticeLayout> UtilEvent::InitAchieveNotice(GameUiObject* part, const UserQuestOpList& event) {
    if (event.achieveRewardCount < 1) return {};
    return UiNoticeLayout::Create(part, "c_parts_notice", UiNoticeLayout::eUseType::EXCLAMATION);
}

std::vector<int32_t> UtilEvent::BoostTypes(const MenuQuest2Types::sUserQuestList& quest) {
    using Type = BoostDtlForm::eBoostType;
    std::vector<int32_t> types;
    for (auto [flag, type] : {std::pair{quest.fundsUpFlg, Type::AFFINITY_UP_UP},
                              {quest.bondPointUpFlg, Type::KIZUNA_P_GET_UP},
                              {quest.playerExpUpFlg, Type::EXP_GET_UP},
                              {quest.rewardCountUpFlg, Type::REWARD_ITEM_NUM_UP},
                              {quest.rewardRateUpFlg, Type::REWARD_ITEM_GET_UP},
                              {quest.costDownFlg, quest.sallyType != 0 ? Type::COST_CUT : Type::STAMINA_CUT}})
        if (flag == 1) types.push_back(type);
    return types;
}
bool UtilEvent::IsBoostDetailEnable(const MenuQuest2Types::sUserQuestList* quest) {
    return InitBoostDetailForm(nullptr, quest);
}
bool UtilEvent::InitBoostDetailForm(BoostDtlForm* form, const MenuQuest2Types::sUserQuestList* quest) {
    if (!quest) return false;
    const auto types = BoostTypes(*quest);
    if (!form) return !types.empty();
    for (int32_t type : types) form->AddBoostType(type);
    form->SetDispActive(!types.empty());
    if (!types.empty()) form->StartBoostAnime();
    return !types.empty();
}
