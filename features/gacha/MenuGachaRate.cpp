#include "features/gacha/MenuGachaRate.h"

#include "data/master/GameParam.h"
#include "data/master/ParamChara.h"
#include "data/master/ParamItem.h"
#include "data/messages/GameMessage.h"
#include "features/gacha/GachaComs.h"
#include "framework/layout/LayoutUGUIScrollSupport.h"
#include "presentation/CardILayout.h"
#include "presentation/CardItemLayout.h"
#include "ui/GameUiObject.h"
#include "ui/UiButtonAnimeBase.h"

using Row = GachaRates::Row;
using Type = GachaRates::RATE_TYPE;

void MenuGachaRateStack::ComInsert() {
    auto com = ComCreate<GachaGetRateCom>();
    com->m_Keys = {.gachaId = m_Lineup->gachaId};
    com->ComEndFunc =
        Late(this, [this](const GachaGetRateCom::Reply& reply) { m_Rates = GachaRates(reply, *m_Lineup); });
}
Ptr<HomeWindowForm> MenuGachaRateStack::CreateForm() { return New<GachaRateLayoutForm>(std::move(m_Rates)); }

// --- A reward

namespace {
class GachaRatePanelCell : public UiScrollCell {
public:
    struct Look {
        Type type;
        size_t kinds;  // of draws
    };
    struct Item {
        const Row* row;
        int32_t index;
        float below;  // room that stays free under it
    };

    void Create(const ScrollValue& option) override {
        const auto* look = option.Get<Look>();
        m_Type = look->type;
        m_Kinds = look->kinds;
        m_UiObject = CreateUi("Layout/m_gacha/sub_m_gacha_dtl_" +
                              std::string(m_Type == Type::BOX_GACHA    ? "06"
                                          : m_Type == Type::UNREGISTED ? "02_4"
                                          : m_Kinds > 3                ? "02_type2"
                                                                       : "02") +
                              "_layout_root");
        (m_CardI = New<CardILayout>())->SetLayout();
        (m_CardItem = New<CardItemLayout>())->SetLayout();
    }
    bool IsReady() override {
        return UiScrollCell::IsReady() && m_CardI->GetIsReadyLayout() && m_CardItem->GetIsReadyLayout();
    }
    void Release() override {
        UiScrollCell::Release();
        if (m_CardI) m_CardI->ReleaseLayout();
        if (m_CardItem) m_CardItem->ReleaseLayout();
    }
    void ConnectScroll(LayoutUGUIScrollSupport* scrollSupport, float offsetX, float offsetY) override {
        for (auto* card : {m_CardI->RootLayout(), m_CardItem->RootLayout()})
            m_UiObject->SetAddLayout("res_card_i", card);
        m_CardI->SetRaycastTarget(false);
        m_CardItem->SetRaycastTarget(false);
        UiScrollCell::ConnectScroll(scrollSupport, offsetX, offsetY);
    }
    Vec2 GetSize() override { return UiScrollCell::GetSize() + Vec2{0, m_Below}; }

    void Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) override {
        const auto* shown = item.Get<Item>();
        if (!shown) return;
        m_Below = shown->below;
        m_UiObject->SetActive(true);
        ShowReward(*shown->row);
        ShowRates(*shown->row);
        m_UiObject->SetTextureSlice("img_m_gacha_dtl_bar",
                                    shown->index % 2 == 0 ? "img_m_gacha_dtl_bar_g" : "img_m_gacha_dtl_bar_b");
        m_UiObject->SetImageDisp("img_m_gacha_box_gacha_feature", shown->row->featured);
        UpdateOffset(scrollRect, offsetX, offsetY);
    }

private:
    enum eText { TITLE, NAME, FIRST, SECOND, THIRD, OTHER_NAME, FOURTH, FIFTH };
    void ShowReward(const Row& row) {
        const bool card = row.kind == eRewardKind::CHARA;
        const auto* chara = card ? GameParam::GetCharaFromDataIdOrNull(row.value) : nullptr;
        const std::string other =
            card ? std::string() : GameParam::GetRewardNameFromRewardKind(row.kind, row.value, true);
        const bool oneName = m_Type == Type::UNREGISTED;  // the other name's text is a rate there
        m_UiObject->SetTextBestFit(NAME, true, 28, 18);
        m_UiObject->SetText(TITLE, chara && chara->GetTitleName() != "0" ? chara->GetTitleName() : "");
        m_UiObject->SetText(NAME, chara ? chara->GetCardName() : oneName ? other : "");
        m_UiObject->SetText(OTHER_NAME, other);
        m_CardI->RootLayout()->SetActive(card);
        m_CardItem->RootLayout()->SetActive(!card);
        if (card) {
            m_CardI->SetUnitId(row.value);
            m_CardI->SetPicture();
        } else {
            m_CardItem->SetRewardItem(row.kind, row.value);
            m_CardItem->SetPicture();
        }
    }
    void ShowRates(const Row& row) {
        const auto show = [&](std::initializer_list<eText> texts, const char* percent, size_t columns = 5) {
            size_t column = 0;
            for (eText text : texts)
                if (column < columns) m_UiObject->SetText(text, GachaRates::Text(row.rates[column++], percent));
        };
        if (m_Type == Type::NORMAL) return show({FIRST, SECOND, THIRD, FOURTH}, "％", m_Kinds);
        if (m_Type == Type::UNREGISTED) return show({SECOND, THIRD, OTHER_NAME, FOURTH, FIFTH}, "%");
        show({SECOND, THIRD}, "％");
        const bool any = row.maxCount >= 1;
        m_UiObject->SetText(FIRST, ComMes(common_BoxRestOf, {any ? row.remainCount : 0, any ? row.maxCount : 0}));
    }

    Type m_Type = Type::NORMAL;
    size_t m_Kinds = 0;
    float m_Below = 0;
    Ptr<CardILayout> m_CardI;
    Ptr<CardItemLayout> m_CardItem;
};
}  // namespace

// --- What the list is made of

GachaRateLayoutForm::GachaRateLayoutForm(GachaRates rates)
    : HomeWindowForm(Layouts(rates)), m_Rates(std::move(rates)) {}

std::vector<GachaRateLayoutForm::Section> GachaRateLayoutForm::Sections() const {
    constexpr int32_t USUAL = 154, CHANCE = 155;
    const Table &normal = m_Rates.normal, &chance = m_Rates.chance;
    if (!m_Rates.box.rows.empty()) return {{&m_Rates.box, &m_Rates.box, RATE_TYPE::BOX_GACHA, USUAL}};
    if (!m_Rates.unregistered.rows.empty()) return {{&normal, &m_Rates.unregistered, RATE_TYPE::UNREGISTED, USUAL}};
    if (chance.rows.empty()) return {{&normal, &normal, RATE_TYPE::NORMAL, USUAL}};
    return {{&chance, &chance, RATE_TYPE::NORMAL, CHANCE}, {&normal, &normal, RATE_TYPE::NORMAL, USUAL}};
}
std::vector<int32_t> GachaRateLayoutForm::Notes() const {
    const bool box = !m_Rates.box.rows.empty();
    std::vector<int32_t> notes{box ? 2636 : 156};
    if (box) notes.insert(notes.end(), {2637, 2638});
    if (!box && !m_Rates.unregistered.rows.empty()) notes.insert(notes.end(), {2674, 2675, 2676, 2677});
    notes.insert(notes.end(), {159, 158, 157, 160, 2181, 2300, 2301, 2302, 2303, 2304, 2305, 2306});
    return notes;
}

// The window, two panels for each section, and the notes.
std::vector<std::string> GachaRateLayoutForm::Layouts(const GachaRates& rates) {
    const bool box = !rates.box.rows.empty(), unregistered = !box && !rates.unregistered.rows.empty();
    const std::string kinds = rates.normal.columns.size() > 3 ? "_type2" : "";
    std::vector<std::string> names{"root_m_gacha_dtl", box ? "sub_m_gacha_dtl_05" : "sub_m_gacha_dtl_00" + kinds,
                                   box            ? "sub_m_gacha_dtl_07"
                                   : unregistered ? "sub_m_gacha_dtl_01_4"
                                                  : "sub_m_gacha_dtl_01" + kinds};
    if (!box && !unregistered && !rates.chance.rows.empty()) names.insert(names.end(), {names[1], names[2]});
    constexpr size_t NOTES = 13, BOX_NOTES = 2, UNREGISTERED_NOTES = 4;
    names.resize(names.size() + NOTES +
                     (box            ? BOX_NOTES
                      : unregistered ? UNREGISTERED_NOTES
                                     : 0),
                 "sub_m_gacha_dtl_03");
    for (auto& name : names) name = "m_gacha/" + name;
    return names;
}

void GachaRateLayoutForm::Fill() {
    const auto sections = Sections();
    const auto notes = Notes();
    Window().SetText(0, ComMes(common_GachaRates));
    if (auto* close = Window().GetButton(eUiBtnType::Close)) close->SetOnClickSeReq(eSeSys::CANCEL);
    for (size_t i = 0; i < sections.size(); ++i) {
        ShowRarities(Part(1 + 2 * i), sections[i]);
        ShowHeadings(Part(2 + 2 * i), sections[i]);
    }
    const size_t first = 1 + 2 * sections.size();
    for (size_t i = 0; i < notes.size(); ++i) Part(first + i).SetText(0, ComMes(notes[i]));
    m_List = CreateList<UiVariableSizeScrollList>();
    m_List->Initialize<GachaRatePanelCell>(SCROLL_CELL_CACHE_COUNT, 1, 0, Height(1) + Height(2), 0,
                                           Height(first) * static_cast<float>(notes.size()),
                                           GachaRatePanelCell::Look{sections[0].type, m_Rates.normal.columns.size()});
}
float GachaRateLayoutForm::Height(size_t part) const { return UiScrollCell::SizeOf(&Part(part)).y; }

// The panels stand where the rewards leave room for them.
void GachaRateLayoutForm::FillList() {
    const auto sections = Sections();
    const float row = m_List->Cells().front()->GetSize().y;
    float y = 0;
    const auto place = [&](size_t part) {
        Part(part).SetActive(true);
        ScrollSupport()->AddView(Part(part).Root(), 0, y);
        y += Height(part);
    };
    size_t part = 1;
    std::vector<GachaRatePanelCell::Item> items;
    for (auto& section : sections) {
        if (!items.empty()) items.back().below = Height(part) + Height(part + 1);
        place(part++);
        place(part++);
        int32_t index = 0;
        for (auto& reward : section.rewards->rows) items.push_back({&reward, index++, 0});
        y += row * static_cast<float>(section.rewards->rows.size());
    }
    while (part < m_Layouts.size()) place(part++);
    std::vector<Vec2> sizes;
    for (auto& item : items) sizes.push_back({UiScrollCell::SizeOf(&Part(1)).x, row + item.below});
    const auto count = static_cast<int32_t>(items.size());
    m_List->SetItemList(
        count, [items = std::move(items)](int32_t i) -> ScrollValue { return items[static_cast<size_t>(i)]; }, true,
        false, std::move(sizes));
    if (count == 0) ScrollSupport()->SetContentHeight(y);
    m_List->SetScrollHorizontal(false);
}

// The texts of the rarities, from the rarest; each has one for every kind of draw. Where there are only single draws
// nothing is said of ten.
void GachaRateLayoutForm::ShowRarities(GameUiObject& panel, const Section& section) {
    struct RarityTexts {
        size_t place;
        std::array<int32_t, 4> texts;
    };
    static constexpr RarityTexts USUAL[] = {{6, {27, 28, 29, 30}}, {5, {18, 19, 20, 22}}, {3, {5, 6, 7, 23}},
                                            {2, {8, 9, 10, 24}},   {1, {11, 12, 13, 25}}, {0, {14, 15, 16, 26}}};
    static constexpr RarityTexts BOX[] = {{5, {3, 4}}, {3, {5, 6}}, {2, {7, 8}}, {1, {9, 10}}, {0, {11, 12}}};
    const Table& table = *section.rarities;
    const bool box = section.type == RATE_TYPE::BOX_GACHA;
    const size_t kinds = table.columns.size();
    const auto fill = [&](const auto& lines, size_t columns) {
        for (auto& line : lines)
            for (size_t i = 0; i < columns; ++i)
                panel.SetText(line.texts[i], GachaRates::Text(table.At(i).At(line.place)));
    };
    panel.SetText(0, ComMes(section.title));
    panel.SetText(1, ComMes(box ? common_BoxRateNow : common_GachaOnce));
    if (kinds > 1) panel.SetText(2, ComMes(box ? common_BoxRateFirst : common_GachaTenTimes));
    if (box) return fill(BOX, 2);
    fill(USUAL, kinds);
    static constexpr int32_t LABELS[] = {3, 4, 21};
    for (size_t i = 0; i + 1 < kinds; ++i) {
        const int32_t count = table.At(i + 1).count;
        panel.SetText(LABELS[i], count < 1 ? "-" : ComMes(common_GachaStepOf, {10, count}));
    }
}

void GachaRateLayoutForm::ShowHeadings(GameUiObject& panel, const Section& section) {
    const auto show = [&](std::initializer_list<std::pair<int32_t, std::string>> texts) {
        for (auto& [text, shown] : texts) panel.SetText(text, shown);
    };
    if (section.type == RATE_TYPE::BOX_GACHA)
        return show({{0, ComMes(common_BoxGoods)},
                     {1, ComMes(common_BoxRest)},
                     {2, ComMes(common_BoxRateNow)},
                     {3, ComMes(common_BoxRateFirst)}});
    show({{0, ComMes(common_GachaCharacter)}, {1, ComMes(common_GachaOnce)}});
    if (section.type == RATE_TYPE::UNREGISTED) {
        const std::string most = ComMes(common_GachaStepOf, {10, 9}), last = ComMes(common_GachaStepOf, {10, 1});
        return show({{2, "現在の確率"}, {5, "通常の確率"}, {3, most}, {7, most}, {4, last}, {6, last}});
    }
    if (section.rarities->columns.size() < 2) return;
    const auto label = [&](size_t column) {
        const int32_t count = section.rarities->At(column).count;
        return count == 10                ? "10" + ComMes(common_Sheets)
               : count >= 1 && count <= 9 ? ComMes(common_GachaStepOf, {10, count})
                                          : "-";
    };
    show({{2, ComMes(common_GachaTenTimes)}, {3, label(1)}, {4, label(2)}, {5, label(3)}});
}
