#pragma once
#include "framework/screen/UiButtonTypes.h"

class AbsoluteLayout;
class GameUiObject;

// The ring that fills over a card while a finger rests on it.
class CardGageLayout : public Object {
public:
    static constexpr const char* LAYOUT_PATH = "Layout/res_card/Resources/sub_res_card_gage_layout_root";
    static constexpr float HOLD_SECONDS = 0.7f;
    ENUM(eHoldOrder, COUNT_FIRST, SHOW_FIRST);

    void SetLayout(Ptr<GameUiObject> obj = {});  // none: an element of its own
    void GageInitLayout();
    bool GetIsReadyLayout() const { return m_IsReadyLayout; }
    GameUiObject* RootLayout() const { return m_RootLayout; }
    AbsoluteLayout* LongTapGaugeAnim() const { return m_LongTapGaugeAnim; }
    void ReleaseLayout();

    void StartGageSiblingAnimeGotoStop(const std::string& start, const std::string& end);
    void StartGageSiblingAnimeGotoStop(int32_t start, int32_t end);
    void ShowEmpty() { StartGageSiblingAnimeGotoStop("s_01", "s_01"); }
    void SetGauge(int32_t rate);  // percent

    // Once both are there, takes its place in the card; true from then on.
    bool NestInto(GameUiObject* card);
    // Every frame while the card's button updates. True when it has been held long enough: the button is let go, and
    // whoever acts on it empties the ring afterwards.
    bool Hold(UiButtonAnimeBase* button, UiButtonTypes::eState stat, float& timer,
              eHoldOrder order = eHoldOrder::COUNT_FIRST);

private:
    Ptr<GameUiObject> m_RootLayout;
    Ref<AbsoluteLayout> m_LongTapGaugeAnim;
    bool m_IsReadyLayout = false;
};
