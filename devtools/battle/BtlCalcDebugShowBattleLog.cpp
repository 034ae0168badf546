/*
 * Collects the fight's log lines and draws them with a column of buttons. A line heard by the
 * watcher's BtlCalcDebug member goes through Take to the viewer, which stores it as short or full;
 * full lines are then offered to the extract file too. Storing and drawing are separate: Take does
 * not ask for the scene, while LateUpdate draws the joined text in the scene "Btl" alone. The
 * buttons change modes that the next line and the next drawing obey.
 */
#include "devtools/battle/BtlCalcDebugShowBattleLog.h"

#include "devtools/menus/UtilOnGui.h"
#include "engine/base/Number.h"
#include "engine/device/Device.h"
#include "engine/scene/ScenePlayer.h"
#include "framework/sys/DebugGui.h"

namespace {
constexpr char SCROLL[] = "BtlCalcDebugShowSimpleBattleLogScroll";
void ToEnd() {
    // Instance may give null, and then the scroll position simply stays as it is.
    if (auto* gui = UtilOnGui::Instance()) gui->SetScrollPos(SCROLL, {0, BtlCalcDebugShowBattleLog::MAX_SCROLL_HEIGHT});
}
}  // namespace

BtlCalcDebugShowBattleLog::BtlCalcDebugShowBattleLog() {
    // With the text anchored at the bottom, the newest line lies at the end of the content even
    // when there are few lines, which is where ToEnd scrolls.
    logGuiStyle = {.textColor = {1, 1, 1, 1}, .anchor = eTextAnchor::LOWER_LEFT, .wrap = true};
    ToEnd();
}

void BtlCalcDebugShowBattleLog::SetLogText(const std::string& logText, int32_t detailKind, int32_t) {
    // While updating is off, lines are dropped from both lists, not kept for later; Take still
    // offers them to the extract.
    if (!isLogUpdateMode.IsMode) return;
    // Any kind other than Simple, None and Invalid included, lands in the detailed list.
    if (detailKind == BtlCalcDebugLog::BattleLogDetailKind::Simple)
        AddLogText(battleSimpleLogDisplayedOnScreen, logText, sbSimpleLog);
    else
        AddLogText(battleDetailLogDisplayedOnScreen, logText, sbDetailLog);
    if (isAutoScrollMode.IsMode) ToEnd();
}

void BtlCalcDebugShowBattleLog::AddLogText(Lines& logList, const std::string& logText, std::string& stringBuilder) {
    logList.push_back(logText + "\n");
    // The list grows by one per call, so a test for equality is enough: on reaching 160 the oldest
    // line goes and 159 remain.
    if (logList.size() == MAX_NUMBER_OF_LOG_LINE) logList.pop_front();
    UpdateLogDisplayedOnScreen(stringBuilder, logList);
}
void BtlCalcDebugShowBattleLog::UpdateLogDisplayedOnScreen(std::string& stringBuilder, const Lines& logList) {
    stringBuilder.clear();
    for (auto& line : logList) stringBuilder += line;
}

void BtlCalcDebugShowBattleLog::ChangeFontSize(const std::string&) {
    fontSizeNumber = (fontSizeNumber + 1) % fontSizeList.size();
}

void BtlCalcDebugShowBattleLog::ContOnGUICalcPate() {
    auto* gui = UtilOnGui::Instance();
    if (!gui) return;
    float y = 20;
    // The number makes the button's id and the order of the calls its place, so 4 and 5 stand
    // above 0 to 3, with y running from 20 to 70.
    const auto button = [&](int32_t number, const std::string& text, std::function<void(const std::string&)> action) {
        gui->SetButton("BtlCalcDebugShowSimpleBattleLogButton" + ToText(number), GUIUtil::PercentageRect(0, y, 10, 10),
                       text, std::move(action));
        y += 10;
    };
    button(4, "抽出ログ\n書き出し開始\n ", [this](auto& name) { StartExportFile(name); });
    button(5, "抽出ログ\n書き出し終了\n ", [this](auto& name) { StopExportFile(name); });
    int32_t number = 0;
    // The action keeps a pointer to the mode itself, so a press changes the member and the next
    // drawing shows its other label.
    for (auto* mode : {&isAutoScrollMode, &isLogUpdateMode, &isDetailLogMode})
        button(number++, mode->CurrentModeStr(), [mode](auto&) { mode->ChangeMode(); });
    button(3, "フォントサイズ\n : " + ToText(fontSizeList[fontSizeNumber]),
           [this](auto& name) { ChangeFontSize(name); });

    const Rect content{0, 0, 0.8f * static_cast<float>(Screen::Width()), MAX_SCROLL_HEIGHT};
    gui->SetScroll(SCROLL, GUIUtil::PercentageRect(10, 0, 85, 90), content);
    logGuiStyle.fontScale = static_cast<float>(fontSizeList[fontSizeNumber]) / ImmediateGui::TextHeight();
    gui->SetScrollLabel(SCROLL, "BtlCalcDebugShowSimpleBattleLog", content,
                        GetLogDisplayedOnScreenAllStr(isDetailLogMode.IsMode ? sbDetailLog : sbSimpleLog), logGuiStyle);
}

void BattleLogWatcher::Awake() { Owner()->KeepOverScenes(); }
// A full disk must not stop the fight that is being told.
void BattleLogWatcher::Take(const std::string& text, int32_t detail, int32_t content) {
    m_Viewer.SetLogText(text, detail, content);
    if (detail != BtlCalcDebugLog::BattleLogDetailKind::Detail) return;
    try {
        BtlCalcDebugLog::OutputLog2(text);
    } catch (const std::exception& error) {
        // With the flag down, later lines skip the write instead of failing one by one.
        BtlCalcDebugLog::StopWriteFileFlag();
        LogError(error.what());
    }
}
void BattleLogWatcher::LateUpdate() {
    if (ScenePlayer::ActiveScene() == "Btl") m_Viewer.ContOnGUICalcPate();
}
