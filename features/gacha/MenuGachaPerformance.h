#pragma once
#include "features/gacha/GachaComs.h"
#include "framework/screen/MenuHomeBase.h"

class MenuGachaPerformance;

struct MenuGachaPerformanceTypes {
    // What came of a draw, also of a chosen card.
    using sGachaResultData = NetGachaGacha::DecodeData;
    using Result = std::shared_ptr<const sGachaResultData>;
};

// A draw: sends it, shows what came, and calls back. The server may say that the offer has ended; then the player is
// told, and errFunc is called.
class MenuGachaPerformanceStack : public MenuStackBase, public MenuGachaPerformanceTypes {
public:
    using MenuSet = std::function<void(MenuGachaPerformance*)>;
    using Keys = NetGachaGacha::Keys;
    MenuGachaPerformanceStack(Keys keys, MenuSet menuSet, bool useSelectTicket, std::function<void()> errFunc)
        : m_Keys(keys),
          MenuSetFunc(std::move(menuSet)),
          m_UseSelectTicket(useSelectTicket),
          m_ErrFunc(std::move(errFunc)) {}
    void ComInsert() override;
    void MenuInsert() override;

private:
    void SetGachaComError(const std::string& message);
    void OfferEnded();
    const Keys m_Keys;
    const MenuSet MenuSetFunc;
    const bool m_UseSelectTicket;
    const std::function<void()> m_ErrFunc;
    Result m_GachaData;  // none: no reply, or a refusal
};

class MenuGachaPerformance : public MenuHomeBase, public MenuGachaPerformanceTypes {
public:
    void ContMain() override;
    bool IsFinish() override { return m_Finish; }
    void Release();

    // The lobby's side. One that is not set has nothing to show.
    std::function<void(Result)> PerformanceEndFunc;
    std::function<void()> PrevFunc;

    Result m_ResultData;
    Ref<MenuStackBase> m_Stack;

private:
    void ShowRewards();
    bool m_Shown = false, m_Finish = false;
};
