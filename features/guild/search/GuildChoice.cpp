#include "features/guild/search/GuildChoice.h"

#include "data/messages/GameMessage.h"
#include "engine/base/Number.h"
#include "ui/GameUiObject.h"
#include "ui/UiButtonAnimeBase.h"

using Terms = MenuGuildSearchApplicationRequirements;
using Btn = eUiBtnType_;

namespace {
eUiBtnType Type(size_t option) { return static_cast<eUiBtnType>(Btn::Btn00 + static_cast<int32_t>(option)); }
std::string Container(size_t option) { return "con_btn_" + ToTextPadded(static_cast<int32_t>(option), 2); }
void Mark(GameUiObject& ui, size_t option, bool chosen) {
    ui.SetTextureSlice("layer", chosen ? "btn_m_guild_sort_01_select" : "btn_m_guild_sort_01", "btn",
                       Container(option));
    ui.SetButtonEnableTouch(Type(option), !chosen);
}
}  // namespace

void GuildChoice::Open(GuildScreen* asker, Choice choice, Decided decided) {
    OpenGuildScreen<GuildChoice>(asker, [choice = std::move(choice), decided = std::move(decided)](
                                            GuildChoice& window) { window.SetUp(choice, decided); });
}

GuildChoice::Choice GuildChoice::Rank(int32_t value) {
    Choice choice{ComMes(common_GuildRank), {}, value};
    for (int32_t rank = eGvGRank::S; rank >= eGvGRank::G; --rank) choice.options.push_back({UiMes(303 - rank), rank});
    return choice;
}
GuildChoice::Choice GuildChoice::Application(int32_t value) {
    return {
        ComMes(common_GuildApplication), {{UiMes(ui_GuildRecruitBtn001), 1}, {UiMes(ui_GuildRecruitBtn002), 2}}, value};
}
GuildChoice::Choice GuildChoice::Atmosphere(int32_t value) {
    return {ComMes(common_GuildAtmosphere),
            {{UiMes(ui_GuildRecruitBtn008), 1}, {UiMes(ui_GuildRecruitBtn007), 2}, {UiMes(ui_GuildRecruitBtn006), 3}},
            value};
}
GuildChoice::Choice GuildChoice::Experience(int32_t value) {
    return {ComMes(common_GuildExperience),
            {{UiMes(ui_GuildRecruitBtn005), 1}, {UiMes(ui_GuildRecruitBtn004), 2}, {UiMes(ui_GuildRecruitBtn003), 3}},
            value};
}
GuildChoice::Choice GuildChoice::BattleTime(const GuildData& guild, bool night, int32_t value) {
    Choice choice{ComMes(common_CWinHdText43), {}, value};
    for (auto& time : night ? guild.gvgDt2List : guild.gvgDt1List) choice.options.push_back({time.start, time.type});
    return choice;
}

void GuildChoice::InitLayout() {
    constexpr size_t MOST = 8;
    auto& ui = Ui();
    ui.SetText(0, m_Choice.title);
    ui.SetBtnText(Btn::Decide, UiMes(ui_DialogDecide));
    ui.SetBtnText(Btn::Cancel, UiMes(ui_DialogCancel));
    ui.SetButtonEnableTouch(Btn::Scr, m_Choice.closesBeside);
    for (size_t i = 0; i < MOST; ++i) {
        const bool there = i < m_Choice.options.size();
        ui.SetButtonVisible(Type(i), there);
        if (!there) continue;
        ui.SetBtnText(Type(i), m_Choice.options[i].label);
        if (auto* button = ui.GetButton(Type(i))) button->SetOnClickSeReq(eSeSys::CHECKBOX_CHECK);
    }
    ShowChoice();
}
void GuildChoice::ShowChoice() {
    for (size_t i = 0; i < m_Choice.options.size(); ++i) Mark(Ui(), i, m_Choice.options[i].value == m_Choice.value);
}
void GuildChoice::Pressed(eUiBtnType type) {
    if (type == Btn::Decide) return Decide();
    const auto option = static_cast<size_t>(type - Btn::Btn00);
    if (type < Btn::Btn00 || option >= m_Choice.options.size()) return;
    Choose(m_Choice.options[option].value);
}
void GuildChoice::Choose(int32_t value) {
    m_Choice.value = value;
    ShowChoice();
}
void GuildChoice::Decide() {
    if (auto decided = m_Decided) decided(m_Choice.value);
    Close();
}

// --- All four terms

namespace {
struct Term {
    int32_t Terms::ApplicationRecInfo::*of;
    int32_t value, text;
};
constexpr Term TERMS[] = {{&Terms::ApplicationRecInfo::m_Atm, 3, 280}, {&Terms::ApplicationRecInfo::m_Atm, 2, 281},
                          {&Terms::ApplicationRecInfo::m_Atm, 1, 282}, {&Terms::ApplicationRecInfo::m_Exp, 3, 277},
                          {&Terms::ApplicationRecInfo::m_Exp, 2, 278}, {&Terms::ApplicationRecInfo::m_Exp, 1, 279},
                          {&Terms::ApplicationRecInfo::m_App, 1, 275}, {&Terms::ApplicationRecInfo::m_App, 2, 276},
                          {&Terms::ApplicationRecInfo::m_Rec, 1, 284}, {&Terms::ApplicationRecInfo::m_Rec, 0, 285}};
constexpr size_t AT_ONCE = 7;  // joining without an application
}  // namespace

void Terms::InitLayout() {
    auto& ui = Ui();
    for (auto [text, message] : {std::pair{3, 1189}, {0, 1152}, {1, 1148}, {2, 1144}, {5, 1155}})
        ui.SetText(text, ComMes(message));
    ui.SetText(4, GetGuildData()->applyAggregationFlg == 1 ? ComMes(common_GuildApplyAggregationContext) : "");
    ui.SetBtnText(Btn::Yes, UiMes(ui_DialogDecide));
    ui.SetBtnText(Btn::No, UiMes(ui_DialogCancel));
    for (size_t i = 0; i < std::size(TERMS); ++i) {
        ui.SetBtnText(Type(i), UiMes(TERMS[i].text));
        if (auto* button = ui.GetButton(Type(i))) button->SetOnClickSeReq(eSeSys::CHECKBOX_CHECK);
    }
    ShowChoice();
}
void Terms::ShowChoice() {
    for (size_t i = 0; i < std::size(TERMS); ++i) Mark(Ui(), i, m_Info.*TERMS[i].of == TERMS[i].value);
    // While others may still join, it stays as it is.
    if (m_Info.m_App == 1 && GetGuildData()->applyAggregationFlg == 1) Ui().SetButtonForceOff(Type(AT_ONCE), false);
}
void Terms::Pressed(eUiBtnType type) {
    if (type == Btn::No) return Close();
    if (type == Btn::Yes) {
        if (auto decided = ApplicationInfoSet) decided(m_Info);
        return Close();
    }
    const auto option = static_cast<size_t>(type - Btn::Btn00);
    if (type < Btn::Btn00 || option >= std::size(TERMS)) return;
    m_Info.*TERMS[option].of = TERMS[option].value;
    ShowChoice();
}
