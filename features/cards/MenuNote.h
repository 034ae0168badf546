#pragma once
#include <array>

#include "ui/UiScrollListBase.h"
#include "ui/home/HeaderAndBar.h"
#include "ui/home/HomeFormBase.h"
#include "ui/home/HomeResBase.h"

class AbsoluteLayout;
class CardILayout;
class UiScrollList;

class NoteRootLayoutRes : public HomeResBase {
public:
    ENUM(eUi, FR, CR, BC, TC, TL, NUM);  // list, what an empty one says, lower band, count, order
    void ContLoad() override;
    bool IsResReady() override;
    void Destroy() override;

    Ptr<GameUiObject> m_BgObject;
    std::array<Ptr<GameUiObject>, eUi::NUM> m_UiObject;
};

class NoteRootLayoutForm : public HomeFormBase {
public:
    ENUM(eListStep, LOAD, SET_ITEM, RELOAD, SCROLL_UPDATE, IN_ANIM, WAIT_UNIT_STATUS, NONE);
    static constexpr int32_t LIST_CASH_NUM = 42, LIST_ROW_NUM = 7;

    void SetActive(bool active) override;
    void SetRootLayout(ResBase* res) override { m_NoteLayout = As<NoteRootLayoutRes>(res); }
    void ContInitStart() override;
    void ContWaitMain() override;
    void ContRelease() override;
    void SetUnitList(std::vector<int32_t> list, int32_t lastReleaseCharaId);
    bool IsContainId(int32_t id) const;  // the player has met that character
    void SetInOutAnim(bool is_in);

private:
    GameUiObject& Ui(NoteRootLayoutRes::eUi which) const { return *m_NoteLayout->m_UiObject[which]; }
    void CallbackBtnAnimEnd(eUiBtnType type);
    void ShowList(std::vector<int32_t> list);
    void ShowOrder();
    bool StepInAnim();

    Ref<NoteRootLayoutRes> m_NoteLayout;
    Ref<UiScrollList> m_ScrollList;
    HeaderAndBarOff m_BarsOff;  // until the list has come in
    eListStep m_Step = eListStep::NONE;
    std::vector<int32_t> m_ComNoteList, m_InitUnitList;
    size_t m_AnimIndex = 0;
    int32_t m_LastReleaseCharaId = 0;
    bool m_UpDownFlg = false;
};

// One character of the book.
class NoteCardListCell : public UiScrollCell {
public:
    static constexpr const char* UI_PANEL_PATH = "Layout/m_note/sub_m_note_panel_unit_layout_root";
    void Create(const ScrollValue& option) override;
    bool IsReady() override;
    void Release() override;
    Vec2 GetSize() override { return m_SizeVec; }
    void Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) override;
    void StartInAnim();
    void StartOutAnim();
    bool isPlayAnim() const;
    void SetBtnActive(bool active);

private:
    void OpenStatus();
    Ptr<CardILayout> m_CardILayout;
    Ref<AbsoluteLayout> m_InAnim;
    int32_t m_UnitId = -1;
    Vec2 m_SizeVec;
    Ref<NoteRootLayoutForm> m_NoteForm;
};

// The character book: whoever may be met so far, known and unknown ones.
class MenuNote : public MenuHomeBase {
public:
    void ComInsert() override;
    void ResInsert() override;
    void FormInsert() override;

private:
    Ptr<NoteRootLayoutRes> m_NoteRes;
    Ptr<NoteRootLayoutForm> m_NoteForm;
    std::optional<std::vector<int32_t>> m_NoteIdList;
    int32_t m_lastReleaseCharaId = 0;
};
