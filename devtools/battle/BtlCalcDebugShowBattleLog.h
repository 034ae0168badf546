/*
 * Holds the latest log lines in two parallel stores, short and full, each a deque of lines beside
 * the joined string that is drawn from it. SetLogText fills them, and ContOnGUICalcPate shows the
 * one that a mode flag selects. BattleLogWatcher ties this to the fight by owning both the viewer
 * and the listener whose callback feeds it.
 */
#pragma once
#include <deque>

#include "devtools/battle/BtlCalcDebugLog.h"
#include "engine/render/ImmediateGui.h"
#include "engine/scene/Component.h"

// Shows the latest lines of a fight's log over the screen, in full or in short.
class BtlCalcDebugShowBattleLog {
public:
    static constexpr size_t MAX_NUMBER_OF_LOG_LINE = 160;
    static constexpr float MAX_SCROLL_HEIGHT = 3000;
    struct DebugShowBattleLogMode {
        bool IsMode;
        const char *ModeStr, *NotModeStr;
        const char* CurrentModeStr() const { return IsMode ? ModeStr : NotModeStr; }
        void ChangeMode() { IsMode = !IsMode; }
    };
    using Lines = std::deque<std::string>;

    BtlCalcDebugShowBattleLog();
    void SetLogText(const std::string& logText, int32_t detailKind, int32_t contentKind);
    void AddLogText(Lines& logList, const std::string& logText, std::string& stringBuilder);
    void UpdateLogDisplayedOnScreen(std::string& stringBuilder, const Lines& logList);
    const std::string& GetLogDisplayedOnScreenAllStr(const std::string& stringBuilder) const { return stringBuilder; }
    void ChangeFontSize(const std::string& name);
    void StartExportFile(const std::string&) { BtlCalcDebugLog::InitOutputPath2(); }
    void StopExportFile(const std::string&) { BtlCalcDebugLog::StopWriteFileFlag(); }
    void ContOnGUICalcPate();

    // Derived from the deques below and rebuilt with each added line, so drawing joins nothing.
    // Whoever changes a deque without AddLogText must call UpdateLogDisplayedOnScreen afterwards.
    std::string sbDetailLog, sbSimpleLog;
    Lines battleDetailLogDisplayedOnScreen, battleSimpleLogDisplayedOnScreen;
    GuiStyle logGuiStyle;
    // An index into fontSizeList, not a size: 1 starts at 20.
    size_t fontSizeNumber = 1;
    std::vector<int32_t> fontSizeList{16, 20, 24, 28, 32};
    DebugShowBattleLogMode isAutoScrollMode{true, "スクロール\n自動", "スクロール\n手動"},
        isLogUpdateMode{true, "ログ更新\n動作中", "ログ更新\n停止中"},
        isDetailLogMode{true, "ログ表示\n詳細", "ログ表示\n簡易"};
};

// Follows all fights with such a viewer from now on.
class BattleLogWatcher : public Component {
public:
    void Awake() override;
    void LateUpdate() override;

private:
    BtlCalcDebugShowBattleLog m_Viewer;
    void Take(const std::string& text, int32_t detail, int32_t content);
    // Must stay below m_Viewer: members are built in the order of declaration and destroyed in
    // reverse, so the viewer exists whenever this callback can run. The callback holds the
    // watcher's address.
    BtlCalcDebug m_Debug{
        [this](const std::string& text, int32_t detail, int32_t content) { Take(text, detail, content); }};
};
