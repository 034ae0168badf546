#pragma once
#include "features/gacha/GachaForm.h"
#include "features/gacha/GachaMoney.h"
#include "features/gacha/GachaPictures.h"

class CardItemLayout;

// The panel of the selected lineup: its banner, what it costs, and how long it is offered.
class GachaTopRes : public GachaRes {
public:
    ENUM(eBtnFrequency, ONE_SHOT, REPEATED, NUM);
    void ContLoad() override;
    void ContInit() override;
    void Destroy() override;

    // A draw's button is there twice: bright, and for what cannot be paid or drawn any more.
    struct Button {
        Ptr<GameUiObject> on, off;
        Ptr<CardItemLayout> iconOn, iconOff;
    };
    Ptr<GameUiObject> m_UiObject;
    std::array<Button, eBtnFrequency::NUM> m_BtnObject;
};

class GachaTopForm : public GachaForm<GachaTopRes> {
public:
    using Lineup = std::shared_ptr<MenuGacha2Types::sGachaList>;
    using eGachaInfo = MenuGacha2Types::eGachaInfo;
    // How a draw's button stands. ON and SHORT can be pressed; SHORT leads to the shop.
    ENUM(eLook, HIDDEN, ON, ON_GREY, SHORT, OFF_GREY);
    static constexpr int32_t TICKETS_ONLY = 5;  // a lineup's ticket type: nothing else pays for it
    static eLook LookOf(const MenuGacha2Types::sGachaList& lineup, const GachaPrice& price, int32_t held, bool series);

    void ContInitStart() override;
    void ContWaitMain() override;
    void InfoUpdate(Lineup lineup, GachaPictures* pictures);
    void ChanceTimeEnd() { ShowChance(false); }
    GameUiObject* UiObject() const { return m_Res ? m_Res->m_UiObject.Get() : nullptr; }
    const GachaPrice& Price() const { return m_Price; }

    std::function<void(int32_t draws)> PushGachaBtnFunc;
    std::function<void(eGachaInfo)> PushGachaInfoFunc;
    std::function<void()> PushPickUpInfoFunc;
    std::function<void(bool next)> SwipeFunc;

private:
    bool ShowButton(bool series);  // whether it is offered
    void ShowTexts();
    void ShowChance(bool shown);
    void PushBtn(eUiBtnType type);
    Lineup m_Lineup;
    GachaPrice m_Price;
    GachaBanner m_Banner;
};
