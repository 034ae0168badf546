#pragma once
#include "features/gacha/GachaRates.h"
#include "ui/UiVariableSizeScrollList.h"
#include "ui/home/HomeWindow.h"

// How likely each rarity and each reward of a lineup is.
class MenuGachaRateStack : public HomeWindowStack {
public:
    explicit MenuGachaRateStack(std::shared_ptr<MenuGacha2Types::sGachaList> lineup) : m_Lineup(std::move(lineup)) {}
    void ComInsert() override;

protected:
    Ptr<HomeWindowForm> CreateForm() override;

private:
    const std::shared_ptr<MenuGacha2Types::sGachaList> m_Lineup;
    GachaRates m_Rates;
};

// One long list: a table of the rarities, the headings of the rewards, the rewards, and notes. A lineup whose chance
// runs has two such tables.
class GachaRateLayoutForm : public HomeWindowForm {
public:
    static constexpr int32_t SCROLL_CELL_CACHE_COUNT = 10;
    explicit GachaRateLayoutForm(GachaRates rates);

protected:
    void Fill() override;
    void FillList() override;

private:
    using Table = GachaRates::Table;
    using RATE_TYPE = GachaRates::RATE_TYPE;
    struct Section {
        const Table *rarities, *rewards;
        RATE_TYPE type;
        int32_t title;
    };
    std::vector<Section> Sections() const;
    std::vector<int32_t> Notes() const;
    static std::vector<std::string> Layouts(const GachaRates& rates);
    static void ShowRarities(GameUiObject& panel, const Section& section);
    static void ShowHeadings(GameUiObject& panel, const Section& section);

    float Height(size_t part) const;

    const GachaRates m_Rates;
    Ref<UiVariableSizeScrollList> m_List;
};
