#include "features/events/dungeon/BattleDungeonScreens.h"

#include <algorithm>
#include "assets/ComImageLoad.h"

#include "assets/GameSound.h"
#include "data/master/ParamItem.h"
#include "data/messages/GameMessage.h"
#include "engine/base/Clock.h"
#include "engine/base/Number.h"
#include "engine/canvas/CanvasRect.h"
#include "engine/scene/SceneObject.h"
#include "framework/sys/SystemManager.h"
#include "game/UtilGame.h"
#include "presentation/EffectManager.h"
#include "ui/GameUiObject.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/UiMenuBase.h"
#include "ui/home/HomeUtil.h"

using Btn = eUiBtnType;
using Top = BattleDungeonForm_Top;
using Floor = BattleDungeonForm_Dungeon;

namespace {
using Layer = GameUiObject::eCanvasType;
constexpr PartRow TOP_PARTS[] = {{"res_bg/root_res_bg_0000000", nullptr, Layer::BOTTOM},
                                 {"m_event_bd/root_m_event_bd_fr", "root_m_event_bd_fr_set_m_event_bd_fr"}},
                  FLOOR_PARTS[] = {{"res_bg/root_res_bg_0000000", nullptr, Layer::BOTTOM},
                                   {"m_event_bd/root_m_event_bd_floor", "root_m_event_bd_floor_set_m_event_bd_floor"},
                                   {"m_event_bd/sub_m_event_bd_pawn", nullptr, Layer::TOP}};
std::string EndText(DateTime end) {
    return ComMes(common_EventTermUntil, {end.Month(), end.Day(), end.Hour(), end.Minute()});
}

// Until it comes, and when it cannot be had, there are words in its place.
void ShowPicture(Ref<PartsRes> res, int32_t part, const std::string& file, const std::string& view,
                 const std::string& face = {}, const std::string& button = {}) {
    (*res)[part].SetImageDisp(view, false, face, button);
    ComImageLoad::SetRequest(file, [=](const TexturePtr& picture) {
        if (!picture || !res || !res->IsThere()) return;
        (*res)[part].SetTextureChange(view, picture, face, button);
        (*res)[part].SetImageDisp(view, true, face, button);
    });
}
void ShowEventPictures(Ref<PartsRes> res, int32_t part, const char* shop, const char* gacha) {
    ShowPicture(res, part, "res_mtrl_raid_logo_00300500.png", "res_mtrl_event_logo");
    ShowPicture(res, part, "res_mtrl_event_text_00400500.png", "res_mtrl_event_text");
    for (auto [file, button] :
         {std::pair{"res_mtrl_event_shop_00400300.png", shop}, {"res_mtrl_event_gacha_00400300.png", gacha}})
        for (const char* face : {"btn", "btn_ef"}) ShowPicture(res, part, file, "layer", face, button);
}
}  // namespace

// --- The dungeons

BattleDungeonRes_Top::BattleDungeonRes_Top() : PartsRes(TOP_PARTS) {}

void Top::SetActive(bool active) {
    if (m_Res && m_Res->IsThere()) m_Res->SetTouch(active);
}
void Top::ContInitStart() {
    auto& ui = (*m_Res)[BattleDungeonRes_Top::ePart::TOP];
    ui.SetText(0, m_Event->eventName);
    ui.SetText(
        1, ComMes(common_NowAndMax, {m_Event->achieveClearCount + m_Event->achieveRewardCount, m_Event->achieveCount}));
    ui.SetText(2, EndText(m_Event->eventEndDt));
    ui.AfterClick(Late(this, [this](eUiBtnType type) {
        const auto press = static_cast<ePress>(type - Btn::Btn00);
        if (press >= ePress::SHOP && press <= ePress::HELP && OnClick) OnClick(press);
    }));
    ShowEventPictures(Ref<PartsRes>(m_Res), BattleDungeonRes_Top::ePart::TOP, "con_btn_00", "con_btn_01");
    m_ScrollList = UiScrollList::Create(ui.UguiRuntime(), ui.UiBase()->ScrollSp(), UiScrollList::eDirection::V);
    m_ScrollList->Initialize<BattleDungeonCell>(5, 1, 0, 0, 0, 0, Ref<Top>(this));
    m_Res->MoveIn();
}
void Top::ContWaitMain() {
    if (m_Filled || !m_ScrollList->ContLoadMain()) return;
    m_Filled = true;
    m_ScrollList->SetItemList(
        static_cast<int32_t>(m_Event->uChalList.size()),
        Late(this, [this](int32_t i) -> ScrollValue { return &m_Event->uChalList[static_cast<size_t>(i)]; }), true);
}
void Top::ContRelease() {
    if (auto list = std::exchange(m_ScrollList, nullptr)) list->ContReleaseMain();
    HomeForm::ContRelease();
}

void BattleDungeonCell::Create(const ScrollValue& option) {
    m_Form = *option.Get<Ref<Top>>();
    m_UiObject = CreateUi("Layout/m_event_bd/sub_m_event_bd_dungeon_layout_root");
}
void BattleDungeonCell::Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) {
    m_Dungeon = *item.Get<const UChalList*>();
    const UChalList& dungeon = *m_Dungeon;
    const bool open = dungeon.unlockFlg == 1 && dungeon.chalId > 0;
    const auto limit = [&](size_t i) {
        return i < dungeon.chalSallyLimitList.size() ? dungeon.chalSallyLimitList[i].name : std::string();
    };
    auto& ui = *m_UiObject;
    ui.SetActive(true);
    ui.SetText(0, dungeon.chalName);
    ui.SetTextureSlice("img_m_event_list_rankplt",
                       "img_m_event_list_rankplt_" + ToTextPadded(std::clamp(dungeon.difficulty, 1, 5), 2));
    ui.SetLayerDisp("sub_m_event_bd_dungeon_open", open);
    ui.SetLayerDisp("sub_m_event_bd_dungeon_lock", !open);
    ui.SetText(1, open ? "" : dungeon.unlockDesc);
    for (int32_t i = 0; i < 3; ++i) ui.SetText(7 + i, limit(static_cast<size_t>(i)));
    ui.SetText(10, ComMes(common_ItemNum, {dungeon.useItemCost}));  // of the item whose picture is beside it
    ui.SetText(13, dungeon.recommendForce < 1 ? "-" : UtilGame::GetNumberMsgComma(dungeon.recommendForce));
    HomeUtil::GetRewardTexture(eRewardKind::ITEM, dungeon.useItemId, ui.GetRawImageEx("res_card_item_02"));
    ui.AfterClick(Late(m_Form.Get(), [this, open](eUiBtnType type) {
        if (type == Btn::Btn00 && open) m_Form->OnDungeon(m_Dungeon->chalId);
        if (type == Btn::Btn01) m_Form->OnRewards(m_Dungeon->chalRewardList);
    }));
    UpdateOffset(scrollRect, offsetX, offsetY);
}

// --- The floor

BattleDungeonRes_Dungeon::BattleDungeonRes_Dungeon() : PartsRes(FLOOR_PARTS) {}

void Floor::SetActive(bool active) {
    if (m_Res && m_Res->IsThere()) m_Res->SetTouch(active);
}
void Floor::ContInitStart() {
    const auto& challenge = *m_ChallangeTryData;
    auto& ui = (*m_Res)[BattleDungeonRes_Dungeon::ePart::FLOOR];
    ui.SetText(0, ComMes(common_NowAndMax,
                         {challenge.achieveClearCount + challenge.achieveRewardCount, challenge.achieveCount}));
    ui.SetText(1, EndText(challenge.eventEndDt));
    ui.SetText(2, challenge.chalName);
    ui.SetText(3, ComMes(common_NowAndMax, {challenge.battleNo, challenge.battleNoMax}));
    ui.SetBtnText(Btn::Btn01, "脱出");
    ShowEventPictures(Ref<PartsRes>(m_Res), BattleDungeonRes_Dungeon::ePart::FLOOR, "con_btn_02", "con_btn_03");
    ui.AfterClick(Late(this, [this](eUiBtnType type) {
        const auto press = static_cast<ePress>(type - Btn::Btn00);
        if (press >= ePress::BATTLE && press <= ePress::HELP && OnClick) OnClick(press);
    }));
    m_Res->MoveIn();
    m_Shown = true;
}

// An arc over to the next place.
Vec2 Floor::PawnPlace(float t) {
    constexpr Vec2 NEXT{50, 0};
    constexpr float ARC = 100;
    const float s = 1 - t, bend = 3 * s * s * t + 3 * s * t * t;
    return NEXT * (bend + t * t * t) + Vec2{0, ARC} * bend;
}
void Floor::PutPawn(bool arrived) {
    (*m_Res)[BattleDungeonRes_Dungeon::ePart::PAWN].Root()->GetRect()->SetAnchoredPosition(
        PawnPlace(arrived ? 1.0f : 0.0f));
}
void Floor::MovePawn(std::function<void()> arrived, bool fades) {
    m_Arrived = std::move(arrived);
    m_Fades = fades;
    m_PawnMoveTime = 0;
}
void Floor::ContWaitMain() {
    if (m_PawnMoveTime < 0) return;
    m_PawnMoveTime += Clock::FrameSeconds();
    const float moved = std::clamp((m_PawnMoveTime - PAWN_WAIT_BEFORE_TIME) / PAWN_MOVE_TIME, 0.0f, 1.0f);
    auto& pawn = (*m_Res)[BattleDungeonRes_Dungeon::ePart::PAWN];
    if (m_Fades)
        pawn.SetSibilingLayerAnimeLabelPer("sub_m_event_bd_pawn_pawn", "s_00", "e_00", moved);
    else
        pawn.Root()->GetRect()->SetAnchoredPosition(PawnPlace(moved));
    if (m_PawnMoveTime < PAWN_WAIT_BEFORE_TIME + PAWN_MOVE_TIME + PAWN_WAIT_AFTER_TIME) return;
    m_PawnMoveTime = -1;
    if (auto then = std::exchange(m_Arrived, nullptr)) then();
}
void Floor::ShowEnd() {
    (*m_Res)[BattleDungeonRes_Dungeon::ePart::FLOOR].SetLayerAnime("root_m_event_bd_floor_goal", "s_00", "e_00", false);
    const Vec2 middle = SystemManager::BaseScreenHalfSize;
    EffectManager::SetEffectReqOnFade(9, middle.x - 25, middle.y, 0, 0.15f);
    GameSound::Instance()->PlaySeSys(eSeSys::SUGO_GOAL);
}
