#include "features/guild/members/MenuGuildScoutSearchSetting.h"

#include "data/messages/GameMessage.h"
#include "engine/base/Text.h"
#include "game/GameUpdate.h"
#include "ui/ComKeyboard.h"
#include "ui/GameUiObject.h"

using Window = MenuGuildScoutSearchSetting;
using Btn = eUiBtnType_;

namespace {
constexpr int32_t POWERS = 286, LEVELS = 291;  // the bands' texts
}

void Window::InitLayout() {
    auto& ui = Ui();
    for (auto [text, message] : {std::pair{16, 2352}, {0, 60}, {2, 1074}, {4, 1215}, {15, 1235}})
        ui.SetText(text, ComMes(message));
    ui.SetBtnText(Btn::Decide, UiMes(ui_GuildSearchBtn002));
    ui.SetBtnText(Btn::Cancel, UiMes(ui_DialogCancel));
    ui.SetButtonEnableTouch(Btn::Scr, false);
    InfoUpdate();
}

// With a name the bands do not matter.
void Window::InfoUpdate() {
    const bool named = !m_playerName.empty();
    auto& ui = Ui();
    ui.SetText(1, m_playerName);
    for (auto [text, message] : {std::pair{3, POWERS + m_CombatPower}, {5, LEVELS + m_UserRank}})
        ui.SetText(text, named ? ComMes(common_NoneTextColor, {UiMes(message)}) : UiMes(message));
    for (auto type : {Btn::Btn02, Btn::Btn03, Btn::Btn04, Btn::Btn05}) ui.SetButtonForceOff(type, !named);
}

GuildChoice::Choice Window::Bands(int32_t title, int32_t firstText, int32_t band) {
    GuildChoice::Choice choice{ComMes(title), {}, band, false};
    for (int32_t i = 0; i < BANDS; ++i) choice.options.push_back({UiMes(firstText + i), i});
    return choice;
}
void Window::ChooseBand(int32_t title, int32_t firstText, int32_t& band) {
    GuildChoice::Open(this, Bands(title, firstText, band), Late(this, [this, &band](int32_t chosen) {
                          band = chosen;
                          InfoUpdate();
                      }));
}

void Window::Pressed(eUiBtnType type) {
    if (type == Btn::Decide) return Search();
    if (type == Btn::Btn02 || type == Btn::Btn03) return ChooseBand(2355, POWERS, m_CombatPower);
    if (type == Btn::Btn04 || type == Btn::Btn05) return ChooseBand(1215, LEVELS, m_UserRank);
    if (type != Btn::Btn00 && type != Btn::Btn01) return;
    ComKeyboard::Instance()->Open(GameUpdate::GetCanvasOver(), m_playerName, ComKeyboard::eHeaderType::INPUT_NAME,
                                  Late(this,
                                       [this](ComKeyboard* panel, const ComKeyboardEventArgs& entry) {
                                           if (entry.Canceled) return;
                                           m_playerName = CutUnits(panel->Text(), NAME_LENGTH);
                                           InfoUpdate();
                                       }),
                                  NAME_LENGTH, true, ComMes(common_InputDialogComment007),
                                  ComMes(common_InputDialogExp011));
}

NetGuildSearchScout::Keys Window::Keys() {
    NetGuildSearchScout::Keys keys{};
    keys.playerName = m_playerName;
    if (!m_playerName.empty()) return keys;
    keys.corpsForceMax = m_CombatPower + 1, keys.playerLevelMax = static_cast<int16_t>(m_UserRank + 1);
    return keys;
}
void Window::Search() {
    AskGuild<NetGuildSearchScout>(Keys(), [this](auto& reply) {
        if (auto found = SetListFunc) found(reply.scoutSearchList);
        Close();
    });
}
