#pragma once
#include <array>

#include "presentation/CardILayoutBase.h"
#include "ui/UiScrollListBase.h"
#include "ui/home/HomeFormBase.h"
#include "ui/home/HomeResBase.h"
#include "ui/home/MenuHomeBase.h"

class CardILayout;
class ListPanelUnit01Layout;
class SlipOnSupportCharacterCom;
class SortUnitLayoutRoot;
class SupportSelectionForm;
class UiVariableSizeScrollList;
struct UiButtonAnimeEventArgs;

// One card that may become a support.
class SupportCharacterCell : public UiScrollCell {
public:
    struct Data {
        int32_t Id = -1;  // place in the player's stock
        int64_t UnitDbId = -1;
        int32_t LearnSkillCharaDataId = 0;
        CardILayoutBase::eDispStatusType DispStatusType = CardILayoutBase::eDispStatusType::NONE;
        bool New = true, Selected = false;
        Ref<ListPanelUnit01Layout> UnitLayout;  // which showed it last
        Ref<SupportSelectionForm> Form;
    };
    using Row = std::shared_ptr<Data>;

    void Create(const ScrollValue& option) override;
    bool IsReady() override;
    void Release() override;
    Vec2 GetSize() override { return _size; }
    void ConnectScroll(LayoutUGUIScrollSupport* scrollSupport, float x, float y) override;
    void Show(ScrollArea* scrollRect, const ScrollValue& row, float x, float y) override;
    void Hide() override;
    void StartInAnimation(bool immediately);
    bool IsAnimating() const;
    void SetSelected(bool selected);

    bool Initialized = false;  // it has shown a card
    int64_t CardId = -1;

private:
    Ref<ListPanelUnit01Layout> _unitLayout;
    Ptr<CardILayout> _cardILayout;
    Vec2 _size;
    bool _open = false;
};

class SupportSelectionRes : public HomeResBase {
public:
    static constexpr int32_t SupportListColumnCount = 4, SupportListCacheCount = 28;
    ENUM(RootLayout, TR, TL, FR);  // pages and order, the cards compared, the list
    ENUM(SubLayout, Set, BaseCard, EquippedCard, SelectedCard);
    ENUM(CardLayout, Base, Equipped, Selected);
    void ContLoad() override;
    bool IsResReady() override;
    void Destroy() override;
    GameUiObject& RootLayouts(RootLayout which) const { return *_rootLayouts[which]; }
    GameUiObject& SubLayouts(SubLayout which) const { return *_subLayouts[which]; }
    CardILayout& CardLayouts(CardLayout which) const { return *_cardLayouts[which]; }
    UiVariableSizeScrollList* SupportList() const { return _supportList; }
    const std::array<Ptr<GameUiObject>, 3>& Roots() const { return _rootLayouts; }
    const std::array<Ptr<GameUiObject>, 4>& Subs() const { return _subLayouts; }

private:
    std::array<Ptr<GameUiObject>, 3> _rootLayouts;
    std::array<Ptr<GameUiObject>, 4> _subLayouts;
    std::array<Ptr<CardILayout>, 3> _cardLayouts;
    Ptr<GameUiObject> _bg;
    Ref<UiVariableSizeScrollList> _supportList;
};

class SupportSelectionForm : public HomeFormBase {
public:
    ENUM(Step, None, Initialized, SupportListAnimIn = 3);
    using Data = SupportCharacterCell::Data;
    using DecideAction = std::function<void(int64_t baseId, int64_t supportId, int32_t frame)>;  // frame from 1
    using LongPressAction = std::function<void(int64_t baseId, int64_t candidateId, int32_t frame, bool isSet)>;

    void SetActive(bool active) override;
    void SetRootLayout(ResBase* res) override { _res = As<SupportSelectionRes>(res); }
    void ContInitStart() override;
    void ContWaitMain() override;

    void SetBaseCard(int64_t unitDbId);
    void SetOpenTab(int32_t tab) { _tabIndex = tab; }
    void SetDecideAction(DecideAction action) { _decideAction = std::move(action); }
    void SetLongPressAction(LongPressAction action) { _longPressAction = std::move(action); }
    void SwitchTab(int32_t tab);
    void ChangeSort();
    void ChangeFilter() { UpdateSupportList(); }
    void Refresh();  // after the supports have changed

    bool OnCheckCardEnabled(int64_t unitDbId) const;
    void OnCardSelected(const Data& data);
    void OnPressCard(UiButtonAnimeBase* sender, const UiButtonAnimeEventArgs& args);

private:
    ENUM(eStat, HP, ATTACK, DEFENSE, POWER, NUM);
    void ReadSupports();
    void SetUpCards();
    void UpdateSupportList();
    void UpdateStatus(int64_t selectedUnitDbId);
    void ShowSupport(SupportSelectionRes::CardLayout card, int64_t dbId);
    void SetEquippedSupportCard(int64_t dbId) { ShowSupport(SupportSelectionRes::CardLayout::Equipped, dbId); }
    void SetSelectedSupportCard(int64_t dbId) { ShowSupport(SupportSelectionRes::CardLayout::Selected, dbId); }
    void Select(int64_t dbId);
    void ResetSelection() { Select(0); }
    void OnRootTRLayoutButtonClicked(eUiBtnType type);
    bool StepInAnimation();

    Ref<SupportSelectionRes> _res;
    Step _step = Step::None;
    int32_t _tabIndex = 0, _supportListAnimationIndex = 0, _dispCount = 0;
    float _buttonPressTime = 0;
    int64_t _baseId = -1, _selectedSupportId = 0;
    std::array<int64_t, 4> _supportCardIds{};  // by place; 0 and less: empty
    std::vector<SupportCharacterCell::Row> _unitDataList;
    DecideAction _decideAction;
    LongPressAction _longPressAction;
};

// Chooses which of the player's cards supports another one.
class MenuBaseSupportSelection : public MenuHomeBase {
public:
    void ResInsert() override;
    void FormInsert() override;
    void ContMain() override;
    void SetUnitDbId(int64_t unitDbId) { _unitDbId = unitDbId; }
    void SetOpenTab(int32_t tab) { _openTab = tab; }
    void SetLongPressAction(SupportSelectionForm::LongPressAction action) { _longPressAction = std::move(action); }
    void RefreshSupportList();

    int64_t _unitDbId = -1;
    int32_t _openTab = 0;
    SupportSelectionForm::LongPressAction _longPressAction;

private:
    void Decide(int64_t baseCardId, int64_t supportCardId, int32_t supportFrameIndex);
    Ptr<SupportSelectionRes> _res;
    Ptr<SupportSelectionForm> _form;
    Ptr<SlipOnSupportCharacterCom> m_Request;
};
