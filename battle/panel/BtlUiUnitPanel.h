#pragma once
#include <array>

#include "battle/hud/BtlUiPart.h"
#include "battle/panel/BtlUiHpGauge.h"

class GameUiObject;

// What the panels of both sides have in common: the bars, and the signs of states.
class BtlUiUnitPanel : public BtlUiPart {
public:
    static constexpr int32_t BUFF_ICON_MAX = 5;
    static constexpr float HP_GAUGE_WARNING_PER = 0.2f;
    static const std::array<const char*, 6> m_AttIconName;  // by a character's type; one outside takes the first
    using BuffIcons = std::array<int32_t, BUFF_ICON_MAX>;   // -1: an empty place

    // The signs of the newest effects, each once.
    static BuffIcons GetBuffIcons(const BtlCalcUnitMain& unit, bool enemy);
    static std::string BuffIconSlice(int32_t icon);
    // The digits of a number, lowest first, into the pictures "PREFIX0" to "PREFIX9".
    static std::string DigitSlice(const std::string& prefix, int32_t number, int32_t place);
    static std::string AttIcon(int32_t type) { return m_AttIconName[type >= 0 && type < 6 ? type : 0]; }
    static std::array<float, 2> LayerAppPos(GameUiObject& object, const std::string& layer);

    bool m_NormalAtkGaugeFullFg = false, m_HpColorChgFg = false;

protected:
    struct Names {
        std::string turn, turnEffect;  // layers of the turn gauge
        std::string bar;               // pictures of the HP bar: BAR0 and BAR1
    };
    BtlUiUnitPanel(BtlFormUiMain& form, Names names, HpRedBar redBar, float minPer)
        : BtlUiPart(form), m_Names(std::move(names)), m_RedBar(redBar), m_MinPer(minPer) {}

    void SetHpStart(int32_t hp);
    struct HpBars {
        float green, red;
    };
    HpBars UpdateHp(const BtlCalcUnitMain& unit);
    static bool IsDebuffed(const BtlCalcUnitMain& unit);
    void UpdateHpColor(GameUiObject& object, bool debuffed);
    void UpdateTurnGauge(GameUiObject& object, const BtlCalcUnitMain& unit);
    static bool HasTakenDamage(const BtlCalcUnitMain& unit);
    // A mark that plays its own animation: hidden, still, or lit.
    ENUM(eMark, HIDE, OFF, LIT);
    static void SetMark(GameUiObject& object, const std::string& layer, int32_t mark);

    const Names m_Names;
    const HpRedBar m_RedBar;
    const float m_MinPer;       // a bar that shows anything is at least that long
    int32_t m_HpSave = 0;       // what the bar shows
    float m_HpDisp = 0;         // what the red one shows
    float m_HpRedGaugeSec = 0;  // until the red one moves
};
