#include "devtools/menus/MenuDebug.h"

#include "data/master/GameParam.h"
#include "data/master/ParamArea.h"
#include "data/master/ParamChara.h"
#include "data/master/ParamItem.h"
#include "data/player/GameCardDataAdapter.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerChara.h"
#include "data/player/OwnerItem.h"
#include "devtools/debug_api/DebugSteps.h"
#include "engine/base/Clock.h"
#include "engine/base/Number.h"
#include "engine/device/Device.h"
#include "features/salon/data/SalonNetData.h"
#include "features/salon/net/SalonAccess.h"
#include "framework/sys/DebugGui.h"
#include "game/GameUpdate.h"
#include "scenes/SceneHome.h"
#include "ui/GameUiLoadingMain.h"

using Step = MenuDebug::eAccessStep;
using Page = MenuDebug::ePageType;

namespace {
constexpr int32_t CHARAS = 2048, ITEMS = 1024, OWN_ITEMS = 512, TENANTS = 512, AREAS = 128;

Rect At(float x, float y, float width, float height) { return GUIUtil::PercentageRect(x, y, width, height); }
void Say(float x, float y, const std::string& text, float width = 40) {
    ImmediateGui::Label(At(x, y, width, 5), text);
}
bool Press(float x, float y, float width, float height, const std::string& text) {
    return ImmediateGui::Button(At(x, y, width, height), text);
}

// A master table's rows; places that it does not have read its first one.
template <class Record, class Get, class Text>
auto Rows(int32_t most, Get get, Text text) {
    std::vector<std::pair<int32_t, std::string>> rows;
    Record* first = get(0);
    for (int32_t i = 0; i < most; ++i)
        if (Record* row = get(i); row->GetParam(Record::DATA_ID) >= 0 && (i == 0 || row != first))
            rows.emplace_back(i, ToText(row->GetParam(Record::DATA_ID)) + ":" + text(*row));
    return rows;
}
ParamChara* MasterCard(int32_t place) { return GameParam::GetChara(place, false); }
std::string Named(const ParamChara& card) { return ToText(card.GetParam(ParamChara::DATA_ID)) + ":" + card.GetCardName(); }
OwnerChara* OwnCard(int32_t slot) {
    auto* card = GameUser::GetOwnerCharaOrNull(slot);
    return card && card->POwnerChara()->DataID() >= 0 ? card->POwnerChara() : nullptr;
}
std::string Named(const OwnerChara& card) { return ToText(card.DataID()) + ":" + card.GetMasterParam()->GetCardName(); }
// The area of a store, and the rank that opens it there.
std::pair<int16_t, int16_t> WhereOpens(int32_t store) {
    for (int32_t i = 0; i < AREAS; ++i) {
        const auto& area = *GameParam::GetArea(i);
        for (size_t rank = 0; rank < area.m_StoreLimitParam.size(); ++rank)
            if (std::ranges::find(area.m_StoreLimitParam[rank], store) != area.m_StoreLimitParam[rank].end())
                return {static_cast<int16_t>(area.GetParam(ParamArea::DATA_ID)), static_cast<int16_t>(rank)};
    }
    return {};
}
}  // namespace

struct MenuDebug::Resource {
    const char *label, *name;
    int64_t (*shown)();
    int64_t (*now)();
    float labelY, rowY;
    int64_t steps[4];
    int64_t MenuDebug::*add;
    std::string MenuDebug::*input;
};
const MenuDebug::Resource MenuDebug::RESOURCES[] = {
    {"金:", "所持金", [] { return GameUser::m_Money; }, [] { return GameUser::m_Money; }, 20, 25,
     {100, 1000, 10000, 100000}, &MenuDebug::m_AddMoney, &MenuDebug::m_InputAddMoney},
    {"徳:", "徳", [] { return int64_t{GameUser::m_Toku}; }, [] { return int64_t{GameUser::m_Toku}; }, 35, 40,
     {1, 10, 100, 1000}, &MenuDebug::m_AddVirtues, &MenuDebug::m_InputAddVirtues},
    {"魔法石 (無償＋有償):", "無償魔法石", [] { return int64_t{GameUser::AllStone()}; },
     [] { return int64_t{GameUser::m_FreeStone}; }, 52, 57, {1, 10, 100, 1000}, &MenuDebug::m_AddMagicStoneFree,
     &MenuDebug::m_InputAddMagicStoneFree},
    {nullptr, "有償魔法石", nullptr, [] { return int64_t{GameUser::m_PayStone}; }, 0, 67, {1, 10, 100, 1000},
     &MenuDebug::m_AddMagicStonePay, &MenuDebug::m_InputAddMagicStonePay},
    {"出撃ポイント:", "出撃ポイント", [] { return int64_t{GameUser::m_Stamina}; },
     [] { return int64_t{GameUser::m_Stamina}; }, 77, 82, {1, 10, 50, 100}, &MenuDebug::m_AddSallyPoint,
     &MenuDebug::m_InputAddSallyPoint},
};

struct MenuDebug::Request {
    Step step;
    std::initializer_list<Page> pages;  // on which it goes on
    Step next;                          // after a success; else NONE
    Ptr<GameNetStepBase> (*make)(MenuDebug& menu);  // none: there is nothing to ask for
};
const MenuDebug::Request MenuDebug::REQUESTS[] = {
    {Step::EDIT_RESOURCE, {Page::RESOURCE}, Step::USER_PARAM,
     [](MenuDebug& menu) -> Ptr<GameNetStepBase> {
         const auto take = [](int64_t& pending) { return static_cast<int32_t>(std::exchange(pending, 0)); };
         const int64_t money = std::exchange(menu.m_AddMoney, 0);
         const int32_t virtues = take(menu.m_AddVirtues), sally = take(menu.m_AddSallyPoint),
                       free = take(menu.m_AddMagicStoneFree), paid = take(menu.m_AddMagicStonePay);
         return New<MenuDebugEditUserMaterialAccess>(money, virtues, sally, free, paid, 0);
     }},
    {Step::USER_PARAM, {Page::RESOURCE}, Step::NONE,
     [](MenuDebug&) -> Ptr<GameNetStepBase> {
         return New<GameCommonGetCommonListAccess>(true, false, false, false, false);
     }},
    {Step::GET_CHARA_CARD, {Page::CHARA_CARD}, Step::GET_OWNER_CARD,
     [](MenuDebug& menu) -> Ptr<GameNetStepBase> {
         return New<MenuDebugRegistCharacterAccess>(MasterCard(menu.m_SelectCardId)->GetParam(ParamChara::DATA_ID), 1, 0,
                                                    0);
     }},
    {Step::GET_OWNER_CARD, {Page::CHARA_CARD, Page::OWNER_CARD}, Step::NONE,
     [](MenuDebug&) -> Ptr<GameNetStepBase> {
         return New<GameCommonGetCommonListAccess>(false, false, true, false, false);
     }},
    {Step::ADD_ITEM, {Page::ITEM_LIST}, Step::GET_OWNER_ITEM,
     [](MenuDebug& menu) -> Ptr<GameNetStepBase> {
         return New<MenuDebugRegistUserItemAccess>(
             GameParam::GetItem(menu.m_SelectItemId)->GetParam(ParamItem::DATA_ID), menu.m_AddItemNum);
     }},
    {Step::GET_OWNER_ITEM, {Page::ITEM_LIST}, Step::NONE,
     [](MenuDebug&) -> Ptr<GameNetStepBase> {
         return New<GameCommonGetCommonListAccess>(false, false, false, true, false);
     }},
    {Step::ADD_PLAYER_EXP, {Page::PLAYER_INFO}, Step::NONE,
     [](MenuDebug& menu) -> Ptr<GameNetStepBase> {
         const auto value = ParseInt(menu.m_InputAddPlayerExpNum);
         if (!value) return {};
         return New<MenuDebugGetPlayerExpAccess>(*value);
     }},
    {Step::ADD_CARD_EXP, {Page::OWNER_CARD}, Step::GET_OWNER_CARD,
     [](MenuDebug& menu) -> Ptr<GameNetStepBase> {
         const auto value = ParseInt(menu.m_InputAddCardExpNum);
         const OwnerChara* card = OwnCard(menu.m_SelectOwnerCardListId);
         if (!value || !card) return {};
         return New<MenuDebugGetCharaExpAccess>(card->DbId(), *value);
     }},
    {Step::GET_SALON_INFO, {Page::SALON}, Step::NONE,
     [](MenuDebug&) -> Ptr<GameNetStepBase> {
         SalonNetData::Clear();
         return New<NetSalonGetSalonInfoAccess>();
     }},
    {Step::RESET_HOSTESS, {Page::SALON}, Step::GET_SALON_INFO,
     [](MenuDebug&) -> Ptr<GameNetStepBase> { return New<MenuDebugResetWorkHostessAccess>(); }},
    {Step::ADD_TENANT, {Page::TENANT}, Step::NONE,
     [](MenuDebug& menu) -> Ptr<GameNetStepBase> {
         const auto [area, rank] =
             WhereOpens(GameParam::GetTennant(menu.m_AddTenantId)->GetParam(ParamTennant::DATA_ID));
         return New<MenuDebugUnlockUserStoreAccess>(area, rank);
     }},
    {Step::UNLOCK_AREA, {Page::AREA}, Step::NONE,
     [](MenuDebug& menu) -> Ptr<GameNetStepBase> {
         return New<MenuDebugUnlockUserAreaAccess>(menu.m_UnlockAreaId);
     }},
};

MenuDebug::MenuDebug(SceneHome* scene_base) : HomeMenuBase(scene_base) { SetNoLayoutScreen(); }

bool MenuDebug::IsOpen() { return Clock::FrameCount() - s_Frame <= 1; }
void MenuDebug::Toggle() {
    IsOpen() ? SceneHome::PrevTransition() : SceneHome::Transition(SceneHome::SceneTab::SCENE_DEBUG);
}

void MenuDebug::ContMain() {
    s_Frame = Clock::FrameCount();
    GameUiLoadingMain::Instance()->SetLoadingFinish();
    GameUpdate::Instance()->SetCanvasRaycastOffReq();  // the screen below gets no touches
    if (m_AccessStepReq != m_AccessStep) {
        m_AccessStep = m_AccessStepReq;
        m_Access = nullptr;
    }
    if (m_PageTypeReq != m_PageType) {
        m_PageType = m_PageTypeReq;
        m_CntPageType = -1;
    }
    if (m_CntPageType < INT32_MAX) ++m_CntPageType;
    ContAccess();
    OnGUI();
}

void MenuDebug::ContAccess() {
    if (m_PageType == Page::ITEM_LIST && m_CntPageType == 0) SetAccessStepReq(Step::GET_OWNER_ITEM);
    if (m_PageType == Page::RESOURCE && m_AccessStep == Step::NONE &&
        std::ranges::any_of(RESOURCES, [&](auto& resource) { return this->*resource.add != 0; }))
        SetAccessStepReq(Step::EDIT_RESOURCE);
    if (m_PageType == Page::SALON && !SalonNetData::NetSalonInfo()) SetAccessStepReq(Step::GET_SALON_INFO);
    auto* request = std::ranges::find(REQUESTS, m_AccessStep, &Request::step);
    if (request == std::end(REQUESTS) || std::ranges::find(request->pages, m_PageType) == request->pages.end()) return;
    if (!m_Access) m_Access = request->make(*this);
    const int32_t status = m_Access ? m_Access->ContMain() : GameNetStepBase::eAccessStat::ERROR;
    if (status != GameNetStepBase::eAccessStat::COMPLETE && status != GameNetStepBase::eAccessStat::FAILED &&
        status != GameNetStepBase::eAccessStat::ERROR)
        return;
    m_Access = nullptr;
    SetAccessStepReq(status == GameNetStepBase::eAccessStat::COMPLETE ? request->next : Step::NONE);
}

// --- The pages; places are percents of the screen

void MenuDebug::OnGUI() {
    const float text = ImmediateGui::TextHeight(), bar = ImmediateGui::ScrollBarWidth(),
                thumb = ImmediateGui::ScrollBarThumbWidth();
    const float width = static_cast<float>(Screen::Width()) * 0.03f;
    ImmediateGui::SetTextHeight(std::trunc(static_cast<float>(Screen::Height()) * 0.03f));
    ImmediateGui::SetScrollBarWidth(width, width);
    ImmediateGui::Box(At(0, 0, 100, 100), "", {.backColor = {0, 0, 0, 0.7f}});
    ImmediateGui::Label({200, 0, 200, 70}, "デバッグ画面");
    DrawPage();
    ImmediateGui::SetTextHeight(text);
    ImmediateGui::SetScrollBarWidth(bar, thumb);
}

void MenuDebug::DrawPage() {
    constexpr void (MenuDebug::*PAGES[])() = {
        &MenuDebug::DrawTop,      &MenuDebug::DrawResources, &MenuDebug::DrawCards, &MenuDebug::DrawItems,
        &MenuDebug::DrawPlayer,   &MenuDebug::DrawOwnCards,  &MenuDebug::DrawSalon, &MenuDebug::DrawArea,
        &MenuDebug::DrawTenants};
    if (m_PageType < static_cast<int32_t>(std::size(PAGES)))
        (this->*PAGES[m_PageType])();
    else
        BackButton();
}

bool MenuDebug::BackButton(float height) {
    const bool pressed = Press(0, 10, 25, height, "トップページに戻る");
    if (pressed) SetPageTypeReq(Page::TOP_PAGE);
    return pressed;
}

void MenuDebug::DrawList(float x, const std::vector<Row>& rows, Vec2& position, int32_t* selected) {
    const auto count = static_cast<float>(rows.size());
    position = ImmediateGui::BeginScrollView(At(x, 25, 34, 70), position, At(0, 0, 30, count * 10));
    float y = 0;
    for (auto& [id, text] : rows) {
        const bool marked = selected && *selected == id;
        if (Press(0, y, 30, 10, marked ? "=> " + text : text) && selected) *selected = id;
        y += 10;
    }
    ImmediateGui::EndScrollView();
}

void MenuDebug::DrawChosen(const std::string& title, const std::string& chosen, const std::string& get, Step step) {
    if (m_AccessStep == Step::NONE && Press(35, 10, 25, 9, get)) SetAccessStepReq(step);
    Say(35, 20, title, 20);
    Say(37, 25, chosen, 27);
}

void MenuDebug::DrawTop() {
    constexpr struct {
        float x, y;
        const char* text;
        Page page;
    } BUTTONS[] = {{5, 20, "リソース関連", Page::RESOURCE},
                   {5, 30, "プレイヤー情報関連", Page::PLAYER_INFO},
                   {5, 40, "アイテム関連", Page::ITEM_LIST},
                   {5, 50, "キャラクタカード関連", Page::CHARA_CARD},
                   {5, 60, "所持カード関連", Page::OWNER_CARD},
                   {5, 70, "キャバクラ関連", Page::SALON},
                   {5, 80, "店舗関連", Page::TENANT},
                   {5, 90, "エリア関連", Page::AREA},
                   {30, 20, "闘技場解放関連", Page::ARENA_UNLOCK}};
    for (auto& button : BUTTONS)
        if (Press(button.x, button.y, 25, 10, button.text)) SetPageTypeReq(button.page);
}

void MenuDebug::DrawResources() {
    BackButton(7);
    for (auto& resource : RESOURCES) {
        if (resource.label) Say(0, resource.labelY, resource.label + ToText(resource.shown()));
        const std::string name = resource.name;
        int64_t& add = this->*resource.add;
        std::string& input = this->*resource.input;
        if (Press(0, resource.rowY, 15, 8, name + "を 0 に")) add = -resource.now();
        float x = 15;
        for (int64_t step : resource.steps) {
            if (Press(x, resource.rowY, 15, 8, name + " +" + ToText(step))) add = step;
            x += 15;
        }
        if (Press(75, resource.rowY, 15, 8, name + " +" + input)) add = ParseInt(input, static_cast<int32_t>(add));
        Say(90, resource.rowY, "<- 数値変更", 20);
        input = ImmediateGui::TextField(At(90, resource.rowY + 4, 15, 4), input);
    }
}

namespace {
template <class Row>
std::vector<Row> OwnCards(bool withDbId) {
    std::vector<Row> rows;
    for (int32_t i = 0; i < CHARAS; ++i)
        if (auto* card = OwnCard(i))
            rows.push_back({i, Named(*card) + (withDbId ? " (dbid:" + ToText(card->DbId()) + ")" : "")});
    return rows;
}
template <class Row>
std::vector<Row> Listed(const std::vector<std::pair<int32_t, std::string>>& found) {
    std::vector<Row> rows;
    for (auto& [id, text] : found) rows.push_back({id, text});
    return rows;
}
}  // namespace

void MenuDebug::DrawCards() {
    BackButton();
    Say(0, 20, "キャラクタカードリスト", 20);
    DrawList(0, Listed<Row>(Rows<ParamChara>(CHARAS, MasterCard, [](auto& card) { return card.GetCardName(); })),
             m_ScrCharaCardList, &m_SelectCardId);
    if (m_SelectCardId >= 0)
        DrawChosen("選択中キャラクタカード", Named(*MasterCard(m_SelectCardId)), "カード入手", Step::GET_CHARA_CARD);
    Say(65, 20, "所持キャラクタカードリスト", 25);
    DrawList(65, OwnCards<Row>(false), m_ScrOwnerCardList);
}

void MenuDebug::DrawItems() {
    BackButton();
    Say(0, 20, "アイテムリスト", 20);
    DrawList(0, Listed<Row>(Rows<ParamItem>(ITEMS, GameParam::GetItem, [](auto& item) { return item.m_Name; })),
             m_ScrCharaCardList, &m_SelectItemId);
    if (m_SelectItemId >= 0) {
        auto& item = *GameParam::GetItem(m_SelectItemId);
        DrawChosen("選択中アイテム", ToText(item.GetParam(ParamItem::DATA_ID)) + ":" + item.m_Name, "アイテム入手",
                   Step::ADD_ITEM);
        Say(37, 40, "<- 数値変更", 20);
        m_AddItemNum = ParseInt(ImmediateGui::TextField(At(37, 45, 20, 5), ToText(m_AddItemNum)), 0);
    }
    Say(65, 20, "所持アイテムリスト", 25);
    std::vector<Row> owned;
    for (int32_t i = 0; i < OWN_ITEMS; ++i)
        if (auto* item = GameUser::GetOwnerItemOrNull(i); item && item->GetParam(OwnerItem::DATA_ID) >= 0)
            owned.push_back({i, ToText(item->GetParam(OwnerItem::DATA_ID)) + ":" + item->GetMasterParam()->m_Name +
                                    " × " + ToText(item->GetParam(OwnerItem::ITEM_NUM))});
    DrawList(65, owned, m_ScrOwnerCardList);
}

void MenuDebug::DrawPlayer() {
    BackButton();
    Say(0, 20, " プレイヤー名[ " + GameUser::m_UserName + " ]", 25);
    Say(0, 25, " プレイヤーレベル[ " + ToText(GameUser::m_UserLevel) + " ]   累積経験値[ " + ToText(GameUser::m_UserExp) + " ]");
    Say(50, 25, "プレイヤー経験値加算値");
    m_InputAddPlayerExpNum = ImmediateGui::TextField(At(50, 30, 20, 5), m_InputAddPlayerExpNum);
    if (Press(75, 25, 20, 10, "経験値加算実行")) SetAccessStepReq(Step::ADD_PLAYER_EXP);
}

void MenuDebug::DrawOwnCards() {
    BackButton();
    Say(0, 20, "所持キャラクタカードリスト", 25);
    DrawList(0, OwnCards<Row>(true), m_ScrOwnerCardList, &m_SelectOwnerCardListId);
    const OwnerChara* card = OwnCard(m_SelectOwnerCardListId);
    if (!card) return;
    Say(35, 10, "選択中所持カード", 20);
    Say(37, 15, Named(*card), 20);
    Say(37, 20, "データベースID ： " + ToText(card->DbId()), 20);
    Say(37, 25, "レベル ： " + ToText(card->Level()), 20);
    Say(37, 30, "累積経験値 ： " + ToText(card->Exp()), 20);
    Say(37, 35, "覚醒数 ： " + ToText(card->AwakeNum()), 20);
    Say(37, 40, "限界突破値 ： " + ToText(card->LimitBreakNum()), 20);
    Say(60, 20, "カード経験値加算値");
    m_InputAddCardExpNum = ImmediateGui::TextField(At(60, 25, 20, 5), m_InputAddCardExpNum);
    if (Press(80, 20, 20, 10, "経験値加算実行")) SetAccessStepReq(Step::ADD_CARD_EXP);
}

void MenuDebug::DrawSalon() {
    if (!SalonNetData::NetSalonInfo()) return;
    BackButton();
    if (Press(0, 20, 25, 9, "出勤嬢リセット")) SetAccessStepReq(Step::RESET_HOSTESS);
}

void MenuDebug::DrawArea() {
    BackButton();
    Say(0, 20, "エリアID", 20);
    const int32_t id = ParseInt(ImmediateGui::TextField(At(0, 35, 20, 5), ToText(int32_t{m_UnlockAreaId})), 0);
    m_UnlockAreaId = id == static_cast<int16_t>(id) ? static_cast<int16_t>(id) : int16_t{0};
    if (GameParam::GetArea(m_UnlockAreaId)->GetParam(ParamArea::DATA_ID) > 0 && Press(35, 10, 25, 9, "エリア解放"))
        SetAccessStepReq(Step::UNLOCK_AREA);
}

void MenuDebug::DrawTenants() {
    BackButton();
    Say(0, 20, "テナントリスト", 20);
    DrawList(0, Listed<Row>(Rows<ParamTennant>(TENANTS, GameParam::GetTennant, [](auto& store) { return store.m_TennantName; })),
             m_ScrTenantList, &m_AddTenantId);
    if (m_AddTenantId < 0) return;
    auto& store = *GameParam::GetTennant(m_AddTenantId);
    DrawChosen("選択中店舗", ToText(store.GetParam(ParamTennant::DATA_ID)) + ":" + store.m_TennantName, "店舗入手",
               Step::ADD_TENANT);
}
