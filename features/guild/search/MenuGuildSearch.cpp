#include "features/guild/search/MenuGuildSearch.h"

#include "data/messages/GameMessage.h"
#include "engine/base/Text.h"
#include "features/guild/search/GuildChoice.h"
#include "game/GameUpdate.h"
#include "ui/ComKeyboard.h"
#include "ui/GameUiObject.h"

using Window = MenuGuildSearch;
using Btn = eUiBtnType_;

void Window::InitLayout() {
    const GuildData& guild = *GetGuildData();
    if (guild.gvgDt1List.size() > 1) m_Info.gvgDt1 = guild.gvgDt1List[1].type;
    if (!guild.gvgDt2List.empty()) m_Info.gvgDt2 = guild.gvgDt2List[0].type;
    auto& ui = Ui();
    for (auto [text, message] :
         {std::pair{16, 2353}, {0, 1226}, {1, 1228}, {2, 1180}, {3, 1152}, {4, 1148}, {5, 1144}, {15, 1235}})
        ui.SetText(text, ComMes(message));
    for (auto [text, message] : {std::pair{11, 1165}, {12, 1166}})
        ui.SetText(text, ComMes(common_GuildGvGDuration) + "\n" + ComMes(message));
    ui.SetBtnText(Btn::Decide, UiMes(ui_GuildSearchBtn002));
    ui.SetBtnText(Btn::Cancel, UiMes(ui_DialogCancel));
    InfoUpdate();
}

// With a name nothing else matters; the first battle time can still be changed.
void Window::InfoUpdate() {
    const bool named = !m_Info.guildName.empty();
    auto& ui = Ui();
    const auto label = [](const GuildChoice::Choice& choice) {
        for (auto& option : choice.options)
            if (option.value == choice.value) return option.label;
        return ComMes(common_GuildNone);
    };
    const GuildData& guild = *GetGuildData();
    const std::string day = label(GuildChoice::BattleTime(guild, false, m_Info.gvgDt1)),
                      from = named || day == ComMes(common_GuildNone) ? "" : " " + ComMes(common_GuildGvGFixedTime);
    ui.SetText(6, m_Info.guildName);
    for (auto& [text, content] : {std::pair{7, label(GuildChoice::Rank(m_Info.rank))},
                                  {8, label(GuildChoice::Application(m_Info.application))},
                                  {9, label(GuildChoice::Experience(m_Info.experience))},
                                  {10, label(GuildChoice::Atmosphere(m_Info.atmosphere))},
                                  {13, day + from},
                                  {14, label(GuildChoice::BattleTime(guild, true, m_Info.gvgDt2))}})
        ui.SetText(text, named ? ComMes(common_NoneTextColor, {content}) : content);
    for (int32_t type = Btn::Btn02; type <= Btn::Btn13; ++type)
        if (type != Btn::Btn10 && type != Btn::Btn11) ui.SetButtonForceOff(static_cast<eUiBtnType>(type), !named);
}

void Window::Pressed(eUiBtnType type) {
    const auto choose = [this](GuildChoice::Choice choice, int32_t Info::*value) {
        GuildChoice::Open(this, std::move(choice), Late(this, [this, value](int32_t chosen) {
                              m_Info.*value = chosen;
                              InfoUpdate();
                          }));
    };
    switch (type) {
        case Btn::Decide:
            return Search();
        case Btn::Btn00:
        case Btn::Btn01:
            return EnterName();
        case Btn::Btn02:
        case Btn::Btn03:
            return choose(GuildChoice::Rank(m_Info.rank), &Info::rank);
        case Btn::Btn04:
        case Btn::Btn05:
            return choose(GuildChoice::Application(m_Info.application), &Info::application);
        case Btn::Btn06:
        case Btn::Btn07:
            return choose(GuildChoice::Experience(m_Info.experience), &Info::experience);
        case Btn::Btn08:
        case Btn::Btn09:
            return choose(GuildChoice::Atmosphere(m_Info.atmosphere), &Info::atmosphere);
        case Btn::Btn10:
        case Btn::Btn11:
            return choose(GuildChoice::BattleTime(*GetGuildData(), false, m_Info.gvgDt1), &Info::gvgDt1);
        case Btn::Btn12:
        case Btn::Btn13:
            return choose(GuildChoice::BattleTime(*GetGuildData(), true, m_Info.gvgDt2), &Info::gvgDt2);
        default:
            return;
    }
}

void Window::EnterName() {
    ComKeyboard::Instance()->Open(
        GameUpdate::GetCanvasOver(), m_Info.guildName, ComKeyboard::eHeaderType::INPUT_GUILD_NAME,
        Late(this,
             [this](ComKeyboard* panel, const ComKeyboardEventArgs& entry) {
                 if (entry.Canceled) return;
                 m_Info.guildName = CutUnits(panel->Text(), NAME_LENGTH);
                 InfoUpdate();
             }),
        NAME_LENGTH, true, ComMes(common_InputDialogComment008), ComMes(common_InputDialogExp008));
}

NetGuildSearchGuild::Keys Window::Keys(const Info& info) {
    NetGuildSearchGuild::Keys keys{};
    keys.guildName = info.guildName;
    if (!info.guildName.empty()) return keys;
    const auto small = [](int32_t value) { return static_cast<int16_t>(value); };
    keys.gvgRank = small(info.rank + 1), keys.moodType = small(info.atmosphere),
    keys.wantedType = small(info.experience);
    keys.requestStatus = small(info.application);
    keys.gvgDtType1 = small(info.gvgDt1), keys.gvgDtType2 = small(info.gvgDt2);
    return keys;
}

void Window::Search() {
    GuildRequest<NetGuildSearchGuild>(Keys(m_Info), Late(this, [this](auto* reply, int32_t) {
                                          if (!reply) return;
                                          m_Result = GuildSearchResult::Of(*reply);
                                          Close();
                                      }));
}
void Window::Closed() {
    if (!m_Result) return Leave();
    MenuGuildList::Open(this, *std::exchange(m_Result, {}));
}
void Window::MenuPrev() {
    if (!IsOpen()) Open();  // otherwise only a choice was above it
}

// --- How to look for one

void MenuGuildSearchSelect::InitLayout() {
    auto& ui = Ui();
    for (auto [text, message] : {std::pair{0, 2379}, {1, 2432}, {2, 2433}}) ui.SetText(text, ComMes(message));
    ui.SetBtnText(Btn::Btn00, UiMes(ui_AdviceSearch));
    ui.SetBtnText(Btn::Btn01, UiMes(ui_ConditionsSearch));
}
void MenuGuildSearchSelect::Pressed(eUiBtnType type) {
    if (type == Btn::Btn01) {
        m_Search = true;
        Close();
    }
    if (type != Btn::Btn00) return;
    GuildRequest<NetGuildSearchGuildAdvice>({}, Late(this, [this](auto* reply, int32_t) {
                                                if (!reply) return;
                                                m_Result = GuildSearchResult::Of(*reply);
                                                Close();
                                            }));
}
void MenuGuildSearchSelect::Closed() {
    if (std::exchange(m_Search, false)) return OpenGuildScreen<MenuGuildSearch>(this);
    if (!m_Result) return Leave();
    MenuGuildList::Open(this, *std::exchange(m_Result, {}));
}
