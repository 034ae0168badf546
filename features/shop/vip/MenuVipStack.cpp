#include "features/shop/vip/MenuVipStack.h"

#include <algorithm>

#include "assets/SoundTypes.h"
#include "data/GameDefine.h"
#include "data/master/GameParam.h"
#include "data/master/ParamItem.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameUser.h"
#include "engine/base/Number.h"
#include "features/home/MenuInfoStack.h"
#include "features/missions/MissionJumps.h"
#include "features/quest/MenuQuest2Types.h"
#include "features/shop/MenuShop2Types.h"
#include "features/status/MenuUseItemStack.h"
#include "framework/layout/LayoutUGUIScrollSupport.h"
#include "framework/screen/MenuMan.h"
#include "game/UtilGame.h"
#include "scenes/SceneHome.h"
#include "story/MenuTutoPictureStack.h"
#include "ui/Ask.h"
#include "ui/UiMenuBase.h"

using Btn = eUiBtnType_;
using Effect = VipSettings::VipEffectType;
using Tab = SceneHome::SceneTab;

namespace {
constexpr int32_t VIP_POINT_ITEM_ID = 322, LARGE_CELLS = 3;

struct VipPlace {
    std::vector<int32_t> effects;
    std::string (*question)();
    void (*go)();
};
template <int32_t N>
std::string GoToNamed() {
    return ComMes(common_VipTransitionCheckText, {ComMes(N)});
}
template <int32_t N>
void GoTo() {
    SceneHome::Transition(static_cast<Tab>(N));
}

// Where an effect helps.
const VipPlace* PlaceOf(int32_t effectType) {
    static const VipPlace PLACES[] = {
        {{Effect::VipEffectTypeGacha}, GoToNamed<707>, GoTo<Tab::SCENE_GACHA>},
        {{Effect::VipEffectTypeLoginBonus},
         GoToNamed<2576>,
         [] { MenuMan::MenuStackPush(New<MenuInfoStack>(GameDefine::VipInformationUrl())); }},
        {{Effect::VipEffectTypeCharacterCharge}, GoToNamed<2577>, GoTo<Tab::SCENE_CHARACTER_TOP>},
        {{Effect::VipEffectTypeBondPointUp, Effect::VipEffectTypeExpUpUnder100, Effect::VipEffectTypeUseStaminaDown,
          Effect::VipEffectTypeQuestRewardUp, Effect::VipEffectTypeExpBoost},
         GoToNamed<705>,
         [] {
             SceneHome::Transition(SceneHome::eSceneTranType::SCENE_QUEST_STORY,
                                   New<MenuQuest2Types::QuestArgumentInfo>(0, "", -1, 0, false));
         }},
        {{Effect::VipEffectTypeDispatch, Effect::VipEffectTypeDispatchTimeDown},
         GoToNamed<719>,
         GoTo<Tab::SCENE_DISPATCH>},
        {{Effect::VipEffectTypeShopLineup},
         GoToNamed<448>,
         [] {
             SceneHome::Transition(Tab::SCENE_SHOP,
                                   New<MenuShop2Types::sShopTransitionArgument>(ShopLayoutFormTypes::eShopKind::VIP));
         }},
        {{Effect::VipEffectTypePvpDefense}, [] { return UiMes(ui_MissionPvP); }, GoTo<Tab::SCENE_PVP_TOP>}};
    for (auto& place : PLACES)
        if (std::ranges::find(place.effects, effectType) != place.effects.end()) return &place;
    return nullptr;
}
// Why the player cannot go there yet; empty: he can.
std::string Closed(int32_t effectType) {
    const bool dispatch =
        effectType == Effect::VipEffectTypeDispatch || effectType == Effect::VipEffectTypeDispatchTimeDown;
    if (dispatch && !GameUser::m_DispatchFlag) return ComMes(common_MissionDispatchReleaseCondition);
    if (effectType == Effect::VipEffectTypePvpDefense && !MissionJumps::IsPvPOpen()) return UiMes(ui_MissionPvPUnLock);
    return {};
}
}  // namespace

// --- What the player has

const VipUtils::Effects& MenuBaseVipForm::PlayerEffects() {
    static const VipUtils::Effects NONE;
    const auto* vip = GameUser::VipList();
    return vip ? vip->effect : NONE;
}
std::vector<const ParamItem*> MenuBaseVipForm::Passes() {
    std::vector<const ParamItem*> passes;
    for (auto& item : GameParam::m_ParamItem)
        if (item.GetParam(ParamItem::TYPE) == VipSettings::VipPassItemKind) passes.push_back(&item);
    return passes;
}
int32_t MenuBaseVipForm::VipIdOf(const ParamItem& pass) { return pass.GetParam(ParamItem::EFFICACY1); }
bool MenuBaseVipForm::MayUse(const ParamItem& pass) {
    const auto* vip = GameParam::GetVipFromDataIdOrNull(VipIdOf(pass));
    return vip &&
           VipUtils::GetOverlapDaysByVipId(PlayerEffects(), VipIdOf(pass)) + vip->GetParam(ParamVip::EFFECT_DAY) <
               GameDefine::VipEffectPeriodMax();
}

// --- Setting up

int32_t MenuBaseVipForm::OpeningSound() const { return eSeSys::OPEN; }
void MenuBaseVipForm::Fill() {
    _vipPassList = Passes();
    auto& window = Window();
    for (auto [text, message] : {std::pair{0, 2568}, {1, 2569}, {2, 2567}}) window.SetText(text, ComMes(message));
    window.SetText(3, ComMes(common_VipOwnNumFormat, {GameUser::GetOwnerItemNumFromDbId(VIP_POINT_ITEM_ID)}));
    window.SetBtnText(Btn::Btn01, ComMes(common_VipShop));
    window.SetBtnText(Btn::Btn02, ComMes(common_VipPassList));
    window.SetButtonForceOff(Btn::Btn02, std::ranges::any_of(_vipPassList, [](auto* pass) {
                                 return GameUser::GetOwnerItemNumFromDbId(pass->GetParam(ParamItem::DATA_ID)) > 0;
                             }));
    window.SetTextureSlice("img_home_vip_icon",
                           "img_c_parts_vip_icon_" + ToTextPadded(VipUtils::GetOverlapNum(PlayerEffects()), 2));
    m_PointCard = New<CardItemLayout>();
    m_PointCard->SetLayout();

    _selectedVipId = VipUtils::GetEffectMinVipId(PlayerEffects());
    if (_selectedVipId == 0 && !_vipPassList.empty()) _selectedVipId = VipIdOf(*_vipPassList[0]);
    _effectScrollList = CreateList<UiScrollList>();
    if (_effectScrollList) _effectScrollList->Initialize<VipEffectCell>(Effect::VipEffectTypePvpDefense, 1, 0, 0, 0, 0);
    SetUpPassStrip();
}

// All passes stand in one row, in its middle.
void MenuBaseVipForm::SetUpPassStrip() {
    constexpr float LARGE = 242, SMALL = 90;
    auto* area = Window().Root()->FindBelow("scr_00 (ScrollView)");
    auto* support = area ? area->GetBelow<LayoutUGUIScrollSupport>() : nullptr;
    const auto passes = static_cast<int32_t>(_vipPassList.size());
    if (!support || passes == 0) return;
    _vipPassScrollList = UiScrollList::Create(Window().UguiRuntime(), support, UiScrollList::eDirection::V);
    const bool large = passes <= LARGE_CELLS;
    const float first =
        (support->Owner()->GetRect()->Size().x - static_cast<float>(passes) * (large ? LARGE : SMALL)) / 2;
    if (large)
        _vipPassScrollList->Initialize<VipPassCellL>(passes, LARGE_CELLS, first, 0, 0, 0);
    else
        _vipPassScrollList->Initialize<VipPassCellS>(passes, passes, first, 0, 0, 0);
}

bool MenuBaseVipForm::IsFilled() const {
    return m_PointCard->GetIsReadyLayout() && (!_vipPassScrollList || _vipPassScrollList->ContLoadMain());
}

void MenuBaseVipForm::FillList() {
    Window().SetAddLayout("res_card_item_02", m_PointCard->RootLayout(), "tmp_m_store_item_01");
    m_PointCard->SetRewardItem(eRewardKind::VIP, VIP_POINT_ITEM_ID);
    m_PointCard->SetRenderFlgRare(false);
    if (_effectScrollList)
        _effectScrollList->SetOnClickEevnt(Late(this, [this](const ScrollValue& row) {
            if (auto* chosen = row.Get<VipEffectCell::Row>()) ShowCheckTransitionDialog(*chosen->effect);
        }));
    ShowStrip();
    ShowEffects();
}
void MenuBaseVipForm::ShowStrip() {
    if (!_vipPassScrollList) return;
    _vipPassScrollList->SetItemList(
        static_cast<int32_t>(_vipPassList.size()),
        [passes = _vipPassList](int32_t i) -> ScrollValue { return passes[static_cast<size_t>(i)]; }, true);
    _vipPassScrollList->SetOnClickEevnt(Late(this, [this](const ScrollValue& vipId) {
        if (auto* chosen = vipId.Get<int32_t>()) SwitchEffect(*chosen);
    }));
    _vipPassScrollList->SetEnableScrollH(false);
    _vipPassScrollList->SetEnableScrollV(false);
}

void MenuBaseVipForm::ContRelease() {
    if (auto list = std::exchange(_vipPassScrollList, nullptr)) list->ContReleaseMain();
    UtilGame::SafeRelease(m_PointCard);
    HomeWindowForm::ContRelease();
}

// --- What a pass does

void MenuBaseVipForm::SwitchEffect(int32_t vipId) {
    if (vipId == _selectedVipId || !GameParam::GetVipFromDataIdOrNull(vipId)) return;
    _selectedVipId = vipId;
    ShowEffects();
}
void MenuBaseVipForm::ShowEffects() {
    if (_vipPassScrollList)
        for (auto& cell : _vipPassScrollList->Cells())
            if (auto* pass = As<VipPassCell>(cell)) pass->SetSelected(pass->VipId() == _selectedVipId);
    if (!_effectScrollList) return;
    const auto* vip = GameParam::GetVipFromDataIdOrNull(_selectedVipId);
    const auto effects =
        vip ? GameParam::GetVipEffectsByVipType(vip->GetParam(ParamVip::VIP_TYPE)) : std::vector<ParamVipEffect*>();
    _effectScrollList->SetItemList(
        static_cast<int32_t>(effects.size()),
        [effects, id = _selectedVipId](int32_t i) -> ScrollValue {
            return VipEffectCell::Row{id, effects[static_cast<size_t>(i)]};
        },
        true);
}

void MenuBaseVipForm::ShowCheckTransitionDialog(const ParamVipEffect& vipEffect) {
    const int32_t type = vipEffect.GetParam(ParamVipEffect::EFFECT_TYPE);
    const VipPlace* place = PlaceOf(type);
    if (!place || !GameUiDialogMain::Instance()->GetDialogCloseComp()) return;
    if (const std::string closed = Closed(type); !closed.empty()) return Tell(closed);
    Ask({.text = place->question()}, this, [this, type](eUiBtnType answer) {
        if (answer == Btn::Yes) Leave(type);
    });
}
void MenuBaseVipForm::Leave(int32_t vipEffectType) {
    Gone = PlaceOf(vipEffectType)->go;
    Close();
}

// --- Buttons

void MenuBaseVipForm::PushBtn(eUiBtnType type) {
    if (type == Btn::Btn01) Leave(Effect::VipEffectTypeShopLineup);
    if (type == Btn::Btn02) UsePass();
    if (type == Btn::Btn03) MenuMan::MenuStackPush(New<MenuTutoPictureStack>(VipSettings::TutorialBannerPaths()));
}

void MenuBaseVipForm::UsePass() {
    std::vector<MenuUseItemStack::sCustomItem> rows;
    for (auto* pass : _vipPassList) {
        const int32_t id = pass->GetParam(ParamItem::DATA_ID), count = GameUser::GetOwnerItemNumFromDbId(id);
        if (count > 0)
            rows.push_back({.ItemId = id,
                            .Txt0 = pass->m_Name,
                            .BtnTxt = ComMes(common_UseVipButtonText),
                            .NumTxt = ComMes(common_UseVipNumFormat, {count}),
                            .Enabled = MayUse(*pass)});
    }
    const auto none = [] { return 0; };
    MenuMan::MenuStackPush(New<MenuUseItemStack>(
        MenuUseItemStack::sArgument{.UseType = MenuUseItemStack::eUseType::VIP,
                                    .GetNowValue = none,
                                    .GetMaxValue = none,
                                    .AfterUseItemAction = Late(this, &MenuBaseVipForm::OnUseVipPass),
                                    .ItemList = std::move(rows)},
        0, ComMes(common_UseVipTitle)));
}
// Both windows go once the player has read how long the pass runs; this one last.
void MenuBaseVipForm::OnUseVipPass() {
    if (_updateVipPassAction) _updateVipPassAction();
    if (auto window = MenuMan::FindStackType<MenuUseItemStack>()) window->Close();
    m_Used = true;
}
void MenuBaseVipForm::Cont() {
    if (m_Used && MenuMan::m_MenuCurrent == m_Stack) Close();
}

// --- Cells

void VipPassCell::Create(const ScrollValue&) {
    m_UiObject = CreateUi(m_Large ? "Layout/vip/sub_home_vip_pass_icon_2_layout_root"
                                  : "Layout/vip/sub_home_vip_pass_icon_1_layout_root");
    _itemLayout = New<CardItemLayout>();
    _itemLayout->SetLayout();
}
bool VipPassCell::IsReady() { return UiScrollCell::IsReady() && _itemLayout->GetIsReadyLayout(); }
void VipPassCell::Release() {
    UiScrollCell::Release();
    if (_itemLayout) _itemLayout->ReleaseLayout();
}
void VipPassCell::Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) {
    const ParamItem& pass = **item.Get<const ParamItem*>();
    m_VipId = MenuBaseVipForm::VipIdOf(pass);
    const auto& effects = MenuBaseVipForm::PlayerEffects();
    const bool active = VipUtils::IsActive(effects, m_VipId);
    m_UiObject->SetText(
        0, active ? ComMes(common_VipOverlapDays, {VipUtils::GetOverlapDaysByVipId(effects, m_VipId)}) : "");
    if (m_Large) m_UiObject->SetText(1, pass.m_Name);
    m_UiObject->SetAddLayout("res_card_item_02", _itemLayout->RootLayout());
    _itemLayout->SetRewardItem(eRewardKind::VIP, pass.GetParam(ParamItem::DATA_ID));
    _itemLayout->SetItemNumTxt("");
    _itemLayout->SetRaycastTarget(false);  // the cell is what is touched
    const float light = active ? 1 : 0.5f;
    _itemLayout->RootLayout()->SetLayerColor("sub_res_card_item_res_item", {light, light, light, 1});
    m_UiObject->SetActive(true);
    UpdateOffset(scrollRect, offsetX, offsetY);
}
void VipPassCell::SetSelected(bool selected) { m_UiObject->SetImageDisp("img_home_vip_frame04", selected); }
void VipPassCell::SetClickEvent(ClickEvent onClickEvent) {
    m_UiObject->AfterClick(Late(this, [this, onClickEvent] { onClickEvent(m_VipId); }));
}

void VipEffectCell::Create(const ScrollValue&) {
    m_UiObject = CreateUi("Layout/vip/sub_home_vip_con_list_layout_root");
}
void VipEffectCell::Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) {
    _vipEffect = *item.Get<Row>();
    m_UiObject->SetText(0, _vipEffect.effect->m_EffectTypeName);
    m_UiObject->SetText(1, _vipEffect.effect->m_Description);
    m_UiObject->SetBtnText(Btn::Btn00, ComMes(common_VipTransitionButtonText));
    m_UiObject->SetButtonVisible(Btn::Btn00,
                                 VipUtils::IsActiveEffect(MenuBaseVipForm::PlayerEffects(), _vipEffect.vipId,
                                                          _vipEffect.effect->GetParam(ParamVipEffect::EFFECT_TYPE)));
    m_UiObject->SetActive(true);
    UpdateOffset(scrollRect, offsetX, offsetY);
}
void VipEffectCell::SetClickEvent(ClickEvent onClickEvent) {
    m_UiObject->AfterClick(Late(this, [this, onClickEvent] { onClickEvent(_vipEffect); }));
}
