#include "features/gvg/battle/MenuGvGBtlFormRootOugiDuringIcon.h"

#include <algorithm>

#include "assets/LayoutCache.h"
#include "data/master/GameParam.h"
#include "data/master/ParamAbility.h"
#include "data/player/GameUser.h"
#include "engine/base/Late.h"
#include "engine/base/Number.h"
#include "features/gvg/GvGBtlStateContext.h"
#include "features/gvg/GvGOugiBuf.h"
#include "features/gvg/MenuGvGBtl.h"
#include "features/gvg/battle/GvGBtlDialogs.h"
#include "ui/GameUiObject.h"

namespace {
using Form = MenuGvGBtlFormRootOugiDuringIcon;
using State = GvGBtlStateContext;
using Info = GvG::OugiDuringMargeInfo;
State& TheState() { return *State::Instance(); }
bool Ends(int64_t second) {
    constexpr int64_t NEAR = 15;
    return second - NEAR < State::GetNowUnixTime();
}
constexpr auto NEWEST_FIRST = [](const Info& a, const Info& b) { return a.ougi.BEGIN_TIME > b.ougi.BEGIN_TIME; };
bool IsOrder(const Info& info) { return info.ougi.VARIATION == MenuGvGBtl::eOugiVariation::号令; }
}  // namespace

// --- An icon

GvGBtlIconOugiDuring::GvGBtlIconOugiDuring(int32_t dispType, GameUiObject* icon, GameUiObject* time)
    : m_Icon{icon, dispType == EnDispType::Normal ? "sub_m_gvg_hg_icon_l_hg_icon" : "sub_m_gvg_hg_icon_hd_hg_icon"},
      m_Time{time, "sub_m_gvg_hg_icon_time_hg_icon_time"} {
    icon->SetText(0, "");
    icon->SetText(1, "Lv.1");
    icon->SetText(3, "");
    icon->SetActive(false);
    if (time) time->SetActive(false);
}

void GvGBtlIconOugiDuring::Flash::Update() {
    if (!ui || std::exchange(shown, isOn) == isOn) return;
    if (isOn)
        ui->SetSibilingLayerAnime(layer, "lo_go_00", "lo_en_00", true);
    else
        ui->SetSibilingLayerAnime(layer, "st_wait", "st_wait", false);
}

void GvGBtlIconOugiDuring::SetOugiDuring(const Info& info) {
    auto* param = GameParam::GetOugiFromDataIdOrNull(info.ougi.ABILITY_ID);
    if (!param) return;
    if (std::exchange(m_OugiID, info.ougi.ABILITY_ID) != m_OugiID)
        LayoutCache::GetIconOugi(param->GetParam(ParamOugi::eParam::ICON_NO), m_Icon.ui->GetRawImageEx("res_hg_0001"));
    const int64_t limit = info.ougi.GetTimeLimitSeconds(), rest = std::max<int64_t>(limit - State::GetNowUnixTime(), 0);
    m_Icon.isOn = Ends(limit);
    m_Icon.ui->SetText(1, "<size=20>残" + ToText(rest / 60) + ":" + ToTextPadded(rest % 60, 2) + "</size>");
    if (!m_Time.ui) return;
    m_Time.isOn = std::ranges::any_of(info.timeList, [](auto& use) { return Ends((use.TIME_LIMIT + 500) / 1000); });
    m_Time.ui->SetText(0, info.margeCount > 1 ? ToText(info.margeCount) : "");
    m_Time.ui->SetActive(info.margeCount > 1);
}

void GvGBtlIconOugiDuring::Update(bool enable) {
    if (enable) m_Icon.Update(), m_Time.Update();
    if (std::exchange(m_IsShown, enable) == enable) return;
    m_Icon.ui->SetActive(enable);
    if (!enable && m_Time.ui) m_Time.ui->SetActive(false);
}

// --- All of them

void Form::Initialize(MenuGvGBtlRes* res, Ref<MenuGvGBtlFormOugiDuringInfoDialog> dialog) {
    m_FormOugiDuringInfoDialog = dialog;
    GvGBtlForm::Initialize(res);
    JobAdd(&Form::UpdateOugiIcon);
}

void Form::Init() {
    struct Place {
        Icons& icons;
        std::array<MenuGvGBtlRes::OugiIcon, MenuGvGBtlRes::ICONS>& layouts;
        ePart dialog;
        const char* name;
        int32_t first;
    };
    for (auto& [icons, layouts, dialog, name, first] :
         {Place{m_IconOugiDuringOwnGuild, m_Res->m_IconOwnerGuild, LayoutOugiDuringDialog, "hg_now", 0},
          Place{m_IconOugiDuringOwnPT, m_Res->m_IconOwnerPT, LayoutOugiDuringDialog, "hg_now", 10},
          Place{m_IconOugiDuringEnemyGuild, m_Res->m_IconEnemyGuild, LayoutOugiDuringEnemyDialog, "hg_now_e", 0}})
        for (int32_t i = 0; i < csOugiIconMax; i++) {
            auto& [icon, time] = layouts[static_cast<size_t>(i)];
            icons.emplace_back(GvGBtlIconOugiDuring::EnDispType::Normal, icon, time);
            icon->AfterClick(Late(this, [this, list = &icons, i](eUiBtnType) {
                if (m_FormOugiDuringInfoDialog)
                    m_FormOugiDuringInfoDialog->Open((*list)[static_cast<size_t>(i)].OugiID());
            }));
            std::string place = std::string("sw_set_m_gvg_") + name + "_m_gvg_hg_icon_",
                        no = ToTextPadded(first + i, 2);
            Ui(dialog).SetAddView(icon, place + "l_" + no);
            Ui(dialog).SetAddView(time, place + "time_" + no);
        }
    constexpr std::string_view SLOTS = "dcba";  // the newest order outermost
    auto corner = [&](Icons& icons, auto& layouts, ePart part, const char* name) {
        for (size_t i = 0; i < std::min(layouts.size(), SLOTS.size()); i++) {
            icons.emplace_back(GvGBtlIconOugiDuring::EnDispType::BattleFrontGorei, layouts[i], nullptr);
            Ui(part).SetAddView(layouts[i], std::string(name) + "_sub_m_gvg_hg_icon_hd_" + SLOTS[i]);
        }
    };
    corner(m_IconGoreiDuringOwner, m_Res->m_IconGoreiOwner, GameUiDuringGoreiR, "root_m_gvg_hd_go_tr");
    corner(m_IconGoreiDuringEnemy, m_Res->m_IconGoreiEnemy, GameUiDuringGoreiL, "root_m_gvg_hd_go_tl");
}

void Form::Destroy() {
    for (auto* icons : {&m_IconOugiDuringOwnPT, &m_IconOugiDuringOwnGuild, &m_IconOugiDuringEnemyGuild,
                        &m_IconGoreiDuringOwner, &m_IconGoreiDuringEnemy})
        icons->clear();
    GvGBtlForm::Destroy();
}

namespace {
// Uses of one move become one, the newest first. Orders stay apart; missions are told elsewhere.
std::vector<Info> MergeUses(const std::vector<GvG::sOugiDuring>& uses) {
    std::vector<Info> merged;
    for (const auto& use : uses) {
        if (GameParam::IsGoureiOugi(use.ABILITY_ID) || GameParam::IsOdaiOugi(use.ABILITY_ID)) continue;
        auto same = std::ranges::find(merged, use.ABILITY_ID, [](auto& info) { return info.ougi.ABILITY_ID; });
        if (same == merged.end()) same = merged.insert(merged.end(), {use, 0, {}});
        same->margeCount++;
        same->ougi.TIME_LIMIT = std::max(same->ougi.TIME_LIMIT, use.TIME_LIMIT);
        same->timeList.push_back({use.TIME_LIMIT, use.BEGIN_TIME});
    }
    return merged;
}
}  // namespace

Form::Merged Form::Merge(std::vector<GvG::sOugiDuring> uses) {
    std::erase_if(uses, [](auto& use) { return use.GetTimeLimitSeconds() < State::GetNowUnixTime(); });
    std::ranges::stable_sort(uses, std::greater(), &GvG::sOugiDuring::BEGIN_TIME);
    Merged merged;
    std::vector<Info> rest;
    for (const auto& use : uses)
        if (GameParam::IsGoureiOugi(use.ABILITY_ID)) merged.all.push_back({use, 1, {}});
    auto others = std::ranges::stable_partition(uses, [](auto& use) { return use.USER_ID == GameUser::UserId(); });
    std::vector<GvG::sOugiDuring> theirs(others.begin(), others.end());
    uses.erase(others.begin(), others.end());
    merged.own = MergeUses(uses);
    // The player's own uses name those of the others.
    rest = merged.own;
    for (auto& other : MergeUses(theirs)) {
        auto same = std::ranges::find(rest, other.ougi.ABILITY_ID, [](auto& info) { return info.ougi.ABILITY_ID; });
        if (same == rest.end()) {
            rest.push_back(other);
            continue;
        }
        same->margeCount += other.margeCount;
        same->ougi.TIME_LIMIT = std::max(same->ougi.TIME_LIMIT, other.ougi.TIME_LIMIT);
    }
    std::ranges::stable_sort(rest, NEWEST_FIRST);
    merged.all.insert(merged.all.end(), rest.begin(), rest.end());
    return merged;
}

void Form::UpdateOugiIcon() {
    if (!m_Res || !State::Instance()) return;
    auto &own = TheState().GuildBtlInfoOwner(), &enemy = TheState().GuildBtlInfoEnemy();
    own.OugiDuringMargeListToPT = Merge(own.OugiDuringListToPT).own;
    own.OugiDuringMargeListToGuild = Merge(own.OugiDuringListToGuild).all;
    enemy.OugiDuringMargeListToGuild = Merge(enemy.OugiDuringListToGuild).all;
    auto show = [](const std::vector<Info>& list, Icons& icons) {
        for (size_t i = 0; i < icons.size(); i++) {
            if (i < list.size()) icons[i].SetOugiDuring(list[i]);
            icons[i].Update(i < list.size());
        }
    };
    auto orders = [](std::vector<Info> list) {
        std::erase_if(list, [](auto& info) { return !IsOrder(info); });
        return list;
    };
    show(own.OugiDuringMargeListToGuild, m_IconOugiDuringOwnGuild);
    show(own.OugiDuringMargeListToPT, m_IconOugiDuringOwnPT);
    show(enemy.OugiDuringMargeListToGuild, m_IconOugiDuringEnemyGuild);
    show(orders(own.OugiDuringMargeListToGuild), m_IconGoreiDuringOwner);
    show(orders(enemy.OugiDuringMargeListToGuild), m_IconGoreiDuringEnemy);
    UpdateTotals();
    UpdateCategories();
}

void Form::UpdateTotals() {
    auto& state = TheState();
    GameBattle::SetGvGBackWaterFormationValue(state.GetBackWaterFormationEffectValue(true),
                                              state.GetBackWaterFormationEffectValue(false));
    GvGOugiBuf buf;
    for (auto* uses : {&state.GuildBtlInfoOwner().OugiDuringListToPT, &state.GuildBtlInfoOwner().OugiDuringListToGuild})
        for (const auto& use : *uses)
            if (use.GetTimeLimitSeconds() >= State::GetNowUnixTime())
                buf.Add(use.ABILITY_ID, static_cast<int32_t>(use.LEVEL), true);
    state.AttackerBufOffenceTotal = buf.m_AttackerOffence;
    state.AttackerBufDefenseTotal = buf.m_AttackerDefence;
    state.DefenderBufOffenceTotal = buf.m_DefenderOffence;
    state.DefenderBufDefenseTotal = buf.m_DefenderDefence;
    const int32_t sums[] = {buf.m_AttackerOffence, buf.m_AttackerDefence, buf.m_DefenderOffence, buf.m_DefenderDefence,
                            buf.m_Chain};
    for (int32_t i = 0; i < std::ssize(sums); i++) {
        std::string text =
            std::string("<color=") + (sums[i] > 0 ? "yellow" : "white") + ">" + ToText(sums[i] + 100) + "%</color>";
        if (i < 4) Ui(LayoutMainRB).SetText(i, text);
        Ui(LayoutOugiDuringDialog).SetText(i + 3, text);
    }
}

void Form::UpdateCategories() {
    static constexpr int32_t PICTURES[] = {1, 2, 7, 12, 13, 11, 14, 15, 16}, SLOTS = 9;
    auto& header = Ui(LayoutHeaderHG_TC);
    auto &own = TheState().GuildBtlInfoOwner(), &enemy = TheState().GuildBtlInfoEnemy();
    for (auto [letter, lists] :
         {std::pair{"a", std::vector{&own.OugiDuringMargeListToGuild, &own.OugiDuringMargeListToPT}},
          {"b", std::vector{&enemy.OugiDuringMargeListToGuild}}}) {
        int32_t slot = 0;
        auto image = [&] { return "img_c_parts_ico_hg_0" + ToText(slot) + letter; };
        for (auto* list : lists)
            for (const auto& info : *list) {
                if (slot >= SLOTS || IsOrder(info)) continue;
                auto* param = GameParam::GetOugiFromDataIdOrNull(info.ougi.ABILITY_ID);
                int32_t category = param ? param->GetParam(ParamOugi::eParam::CATEGORY_ICON_NO) - 1 : -1;
                if (category < 0 || category >= std::ssize(PICTURES)) continue;
                header.SetTextureSlice(image(), "img_c_parts_ico_hg_" + ToTextPadded(PICTURES[category], 2));
                header.SetLayerDisp("sw_set_m_gvg_hd_hg_" + image(), true);
                slot++;
            }
        for (; slot < SLOTS; slot++) header.SetLayerDisp("sw_set_m_gvg_hd_hg_" + image(), false);
    }
}
