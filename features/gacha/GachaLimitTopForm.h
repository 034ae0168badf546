#pragma once
#include "features/gacha/GachaForm.h"
#include "features/gacha/GachaLineup.h"
#include "features/gacha/GachaPictures.h"

class CardItemLayout;

// The panel of the lucky bags: up to three, each with its own price and rates.
class GachaTopLuckyBugRes : public GachaRes {
public:
    static constexpr size_t BAGS = 3;
    void ContLoad() override;
    void ContInit() override;
    void Destroy() override;
    Ptr<GameUiObject> m_UiObject;
    std::array<Ptr<GameUiObject>, BAGS> m_BtnObj;
    std::array<Ptr<CardItemLayout>, BAGS> m_CardItemObj;
};

class GachaLimitTopForm : public GachaForm<GachaTopLuckyBugRes> {
public:
    using Lineup = std::shared_ptr<MenuGacha2Types::sGachaList>;
    using Bags = std::vector<Lineup>;
    static Bags BagsOf(const Bags& all);  // the first three

    void ContInitStart() override;
    void ContWaitMain() override;
    void InfoUpdate(GachaPictures* pictures);
    GameUiObject& UiObject() const { return *m_Res->m_UiObject; }

    Bags m_SelectGachaData;
    std::function<void(Lineup, int32_t cost)> PushGachaBtnFunc;
    std::function<void(Lineup)> PushGachaInfoFunc;
    std::function<void(bool next)> SwipeFunc;

private:
    void ShowBag(size_t which);
    GachaBanner m_Banner;
};
