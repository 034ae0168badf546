#include "features/gvg/org/GvGOrgWindows.h"

#include <algorithm>

#include "assets/LayoutCache.h"
#include "data/master/GameParam.h"
#include "data/master/ParamAbility.h"
#include "data/master/ParamChara.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameCardDataAdapter.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerChara.h"
#include "data/player/OwnerGvGCorps.h"
#include "engine/base/Number.h"
#include "engine/canvas/CanvasImage.h"
#include "features/gvg/lobby/GvGTopWindows.h"
#include "features/gvg/org/GvGCorpsCom.h"
#include "framework/screen/MenuButton.h"
#include "presentation/CardILayout.h"
#include "story/GameTuto.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/UiMenuBase.h"

using Btn = eUiBtnType_;

// --- The kind of deck

namespace {
// What the tutorial waits for.
enum class eInput : int32_t { OPENED = 1152, CHOOSE, DECIDE };
bool IsLed(eInput to) {
    const GameTuto& tuto = *GameTuto::Instance();
    return tuto.ChkPlayId(GameTuto::eTutoDef::STEP_TUTO_FLAG012) &&
           tuto.GetStepScriptNeedInput() == static_cast<int32_t>(to);
}
}  // namespace

void MenuDeckEditRecommendWindow::ResInsert() {
    m_Buttons = ResCreate<GuildListLayoutRes>()->Setup("Layout/m_gvg_top/sub_m_guild_blue_sp_02_layout_root",
                                                       eRecommendType::RECOMMEND + 1);
    GvGWindow::ResInsert();
}
void MenuDeckEditRecommendWindow::InitLayout() {
    auto& ui = Ui();
    ui.SetText(1, ComMes(common_AutoFormation));
    ui.SetBtnText(Btn::Decide, UiMes(ui_DialogDecide));
    ui.SetBtnText(Btn::Cancel, UiMes(ui_DialogCancel));
    for (auto [type, sound] : {std::pair{Btn::Decide, eSeSys::IMPORTANT}, {Btn::Cancel, eSeSys::CANCEL}})
        if (auto* button = ui.GetButton(type)) button->SetOnClickSeReq(sound);
    int32_t type = 0;
    for (auto& button : m_Buttons->UiObject()) {
        ui.SetAddView(button, "sw_set_m_gvg_top_unit_recommended_m_guild_blue_sp_02_" + ToTextPadded(type, 2));
        m_MenuButton->AddButton(button, {},
                                Late(this,
                                     [this, type] {
                                         ChangeSelectBtn(type);
                                         if (IsLed(eInput::CHOOSE)) GameTuto::Instance()->SetStepScriptNext();
                                     }),
                                {});
        if (auto* face = button->GetButton(Btn::Btn00)) face->SetOnClickSeReq(eSeSys::TAB_SELECT);
        button->SetBtnText(Btn::Btn00, UiMes(26 + type++));
    }
    ChangeSelectBtn(m_type);
    if (!GameTuto::Instance()->ChkPlayId(GameTuto::eTutoDef::STEP_TUTO_FLAG012)) return;
    for (auto& button : m_Buttons->UiObject()) button->SetBtnRaycastTarget("con_btn_00", false);
    ui.SetBtnRaycastTarget("con_btn_decide", false);
    ui.SetButtonForceOff(Btn::Cancel, false);
}
void MenuDeckEditRecommendWindow::ChangeSelectBtn(int32_t type) {
    m_type = type;
    int32_t i = 0;
    for (auto& button : m_Buttons->UiObject()) {
        const bool chosen = i++ == type;
        button->SetSibilingLayerAnime("sw_anim_m_gvg_top_cur_L_btn_c_win_sort_cur", "s_00", chosen ? "e_00" : "s_00",
                                      chosen);
        button->SetLayerDisp("sw_btn_m_gvg_top_sort_L_anim_m_gvg_top_cur_L", chosen);
        button->SetButtonEnableTouch(Btn::Btn00, !chosen);
    }
    Ui().SetText(0, ComMes(1549 + type));
}
void MenuDeckEditRecommendWindow::ContWindow() {
    if (IsLed(eInput::OPENED)) return GameTuto::Instance()->SetStepScriptNext();
    if (IsLed(eInput::CHOOSE))
        m_Buttons->UiObject()[eRecommendType::RECOMMEND]->SetBtnRaycastTarget("con_btn_00", true);
    if (IsLed(eInput::DECIDE)) Ui().SetBtnRaycastTarget("con_btn_decide", true);
}
void MenuDeckEditRecommendWindow::Pressed(eUiBtnType type) {
    if (type != Btn::Decide) return;
    if (IsLed(eInput::DECIDE)) GameTuto::Instance()->SetStepScriptNext();
    m_Decided = true;
    Close();
}
void MenuDeckEditRecommendWindow::Closed() {
    if (m_DecideFunc) m_DecideFunc(static_cast<eRecommendType>(m_Decided ? m_type : eRecommendType::CANCEL));
}

// --- What a deck brings into a battle

MenuGvGOrgOugiList::List MenuGvGOrgOugiList::CreateOugiList(int32_t corpsNo) {
    using Kind = GameCardDataAdapter::SkillKind;
    List list;
    const auto* corps = GameUser::GvGCorps().GetCorps(corpsNo);
    if (!corps) return list;
    for (int64_t id : corps->CharaDbId()) {
        auto* card = GameUser::GetOwnerCharaFromDbIdOrNull(id);
        if (!card) continue;
        const auto& skill =
            card->GetCardSkillData(card->POwnerChara()->UseOugi2Skill() ? Kind::OUGI2 : Kind::OUGI, false);
        if (skill.Id < 1) continue;
        const int32_t level = std::max(skill.Level, 1);  // a second one's may not be told
        auto same = std::ranges::find(list, skill.Id, &OugiValue::m_OugiId);
        if (same == list.end()) {
            list.push_back({0, skill.Id, level, {card}});
        } else {
            same->m_OugiLevel = std::min(same->m_OugiLevel + level, csOugiLevelMax);
            same->m_charaList.push_back(card);
        }
    }
    return list;
}
MenuGvGOrgOugiList::List MenuGvGOrgOugiList::CreateGoreiList() {
    List list;
    for (int32_t no = 1; no <= GameParam::GetGoureiCount(); ++no) {
        const auto* order = GameParam::GetGoureiOugi(no);
        list.push_back({1, order ? order->GetParam(ParamOugi::eParam::DATA_ID) : -1, 1, {}});
    }
    return list;
}

void MenuGvGOrgOugiList::Initialize(int32_t corpsNo) {
    m_Halves[0].values = CreateOugiList(corpsNo);
    m_Halves[1].values = CreateGoreiList();
}
void MenuGvGOrgOugiList::ResInsert() {
    m_Halves[0].res = ResCreate<GuildLayoutRes>()->Setup("Layout/m_gvg/sub_m_gvg_hg_scr_01_layout_root", false);
    m_Halves[1].res = ResCreate<GuildLayoutRes>()->Setup("Layout/m_gvg/sub_m_gvg_hg_scr_00_layout_root", false);
    GvGWindow::ResInsert();
}
void MenuGvGOrgOugiList::InitLayout() {
    auto& ui = Ui();
    ui.SetText(0, m_Halves[0].values.empty() ? ComMes(common_GvGOrgOugiListMessage001) : "");
    ui.SetText(1, ComMes(common_GvGBtlDialogLabelOugiList));
    ui.SetText(2, ComMes(common_GvGBtlDialogLabelGoreiCaption));
    ui.SetText(3, ComMes(common_GvGBtlDialogLabelOugiCaption));
    for (bool orders : {false, true}) {
        Half& half = m_Halves[orders];
        GameUiObject& area = *half.res->UiObject();
        ui.SetAddView(
            &area, orders ? "sw_set_m_gvg_hg_check_sub_m_gvg_hg_scr_00" : "sw_set_m_gvg_hg_check_sub_m_gvg_hg_scr_01");
        half.list = UiScrollList::Create(area.UguiRuntime(), area.UiBase()->ScrollSp(), UiScrollList::eDirection::V);
        half.list->Initialize<MenuGvGOrgOugiListCell>(static_cast<int32_t>(half.values.size()), 1, 0, 0, 0, 0, orders);
    }
}
void MenuGvGOrgOugiList::ContMain() {
    for (Half& half : m_Halves)
        if (half.list && !half.filled && half.list->ContLoadMain()) {
            half.filled = true;
            half.list->SetItemList(
                static_cast<int32_t>(half.values.size()),
                [&half](int32_t i) -> ScrollValue {
                    return MenuGvGOrgOugiListCell::Item{&half.values[size_t(i)], i};
                },
                true);
        }
    GvGWindow::ContMain();
}
void MenuGvGOrgOugiList::ContRelease() {
    for (Half& half : m_Halves)
        if (half.list) std::exchange(half.list, nullptr)->ContReleaseMain();
    GvGWindow::ContRelease();
}

// --- One of them

void MenuGvGOrgOugiListCell::Create(const ScrollValue& option) {
    constexpr int32_t CARDS = 10;
    if (auto* orders = option.Get<bool>()) m_Orders = *orders;
    Add(m_Orders ? "m_gvg/sub_m_gvg_hg_pnl_l_01" : "m_gvg/sub_m_gvg_hg_pnl_r_01");
    for (int32_t i = 0; !m_Orders && i < CARDS; ++i) m_cardI.push_back(AddCard());
}
void MenuGvGOrgOugiListCell::Ready() {
    for (int32_t i = 0; i < std::ssize(m_cardI); ++i)
        m_UiObject->SetAddLayout("res_card_i", m_cardI[size_t(i)]->RootLayout(),
                                 "set_res_card_i_" + ToTextPadded(i, 2));
}

void MenuGvGOrgOugiListCell::ShowOrder(const Value& value, int32_t index) {
    const auto& order = *GameParam::GetOugiFromDataIdOrNull(value.m_OugiId);
    const bool open = index < MenuGvGOrgTypes::m_gvgOrderNum;
    auto& ui = *m_UiObject;
    const int32_t point = order.GetParamGoureiNeedPoint(1);
    ui.SetLayerDisp("sub_m_gvg_hg_pnl_l_01_set_m_gvg_hg_pnl_lock", !open);
    ui.SetText(4, open ? "" : ToText(std::max(MenuGvGTopOrderSettingGoureiCell::RankOf(std::max(index, 2)), 1)));
    ui.SetText(2, open ? ComMes(common_Font_Color_FFE400, {point}) : "<color=red>" + ToText(point) + "</color>");
    const float light = open ? 1 : 160 / 255.f;
    ui.SetLayerColor("sub_m_gvg_hg_pnl_l_01_set_m_gvg_hg_pnl_l_00", {light, light, light, 1});
    ui.SetText(1, order.GetContent(1));
}

void MenuGvGOrgOugiListCell::ShowOugi(const Value& value) {
    using Target = eOugiEffTarget;
    const auto& ougi = *GameParam::GetOugiFromDataIdOrNull(value.m_OugiId);
    auto& ui = *m_UiObject;
    constexpr int32_t MOST = MenuGvGOrgOugiList::csOugiLevelMax;
    const std::string level = ToText(std::min(value.m_OugiLevel, MOST)),
                      shown = value.m_OugiLevel < MOST    ? level
                              : value.m_OugiLevel == MOST ? "<color=#fff000>" + level + "</color>"
                                                          : "<color=#bd1414>" + level + "</color>";
    ui.SetText(3, "<size=22>Lv.</size><size=26>" + shown + "</size><size=22>/5</size>");
    ui.SetText(2, ComMes(common_GvGOrgOugiListMessage011, {ougi.GetParamNeedPoint(value.m_OugiLevel)}));
    ui.SetText(1, ougi.GetContent(value.m_OugiLevel));

    bool party = false, guild = false, attack = false, defence = false;
    for (auto column : {ParamOugi::eParam::EFFECT_TARGET, ParamOugi::eParam::EFFECT2_TARGET}) {
        const int32_t target = ougi.GetParam(column);
        const auto is = [&](std::initializer_list<int32_t> any) { return std::ranges::count(any, target) > 0; };
        party |= is({Target::MY_PARTY_ALL, Target::MY_PARTY_ATK, Target::MY_PARTY_DEF});
        guild |= is({Target::MY_GUILD_ALL, Target::MY_GUILD_ATK, Target::MY_GUILD_DEF});
        attack |= is({Target::MY_PARTY_ALL, Target::MY_GUILD_ALL, Target::MY_PARTY_ATK, Target::MY_GUILD_ATK});
        defence |= is({Target::MY_PARTY_ALL, Target::MY_GUILD_ALL, Target::MY_PARTY_DEF, Target::MY_GUILD_DEF});
    }
    ui.SetImageDisp("img_m_gvg_class_01", guild);
    ui.SetImageDisp("img_m_gvg_class_02", party);
    ui.SetTextureSlice("img_m_gvg_class_03", attack ? "img_m_gvg_class_03" : "img_m_gvg_class_03_off");
    ui.SetTextureSlice("img_m_gvg_class_04", defence ? "img_m_gvg_class_04" : "img_m_gvg_class_04_off");

    auto cards = value.m_charaList;
    std::ranges::stable_sort(cards, std::less(), [](auto* card) {
        const ParamChara& chara = *card->POwnerChara()->GetMasterParam();
        return std::tuple(-chara.GetParam(ParamChara::RARITY), -chara.GetParam(ParamChara::TYPE),
                          chara.GetParam(ParamChara::DATA_ID));
    });
    for (size_t i = 0; i < m_cardI.size(); ++i) {
        m_cardI[i]->RootLayout()->SetActive(i < cards.size());
        if (i < cards.size()) m_cardI[i]->SetUnitDbid(cards[i]->POwnerChara()->DbId());
    }
}

void MenuGvGOrgOugiListCell::Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) {
    const auto& [value, index] = *item.Get<Item>();
    const auto* ougi = GameParam::GetOugiFromDataIdOrNull(value->m_OugiId);
    m_UiObject->SetActive(ougi);
    if (ougi) {
        m_UiObject->SetText(0, ougi->m_Name);
        LayoutCache::GetIconOugi(ougi->GetParam(ParamOugi::eParam::ICON_NO), m_UiObject->GetRawImageEx("res_hg_0000"));
        m_Orders ? ShowOrder(*value, index) : ShowOugi(*value);
    }
    UpdateOffset(scrollRect, offsetX, offsetY);
}
