#pragma once
#include "framework/screen/LivingMenus.h"
#include "framework/screen/UiButtonTypes.h"
#include "game/BackKey.h"
#include "ui/home/HomeFormBase.h"
#include "ui/home/HomeResBase.h"
#include "ui/home/MenuHomeBase.h"

// What a sort window edits: an order, and what a list shows (bits; 0 = everything).
struct SortChoice {
    int32_t m_SortType = 0, m_OugiSort = 0, m_FilterFlag = 0, m_FilterTypeFlag = 0, m_FilterEquipFlag = 0;
};

// Buttons of which one is chosen, or with bits as many as the player likes; then the first one stands for all.
// SOME: bits of which the last one cannot be taken back. PART: one is chosen among the buttons of several groups.
struct SortGroup {
    enum eKind { ONE, BITS, SOME, PART };
    // The parts of a button: the mark of a chosen one and what moves in it; the sign on it, and that of its flash.
    struct Look {
        const char *cursor, *glow, *view, *above, *flash, *slice;
    };
    static const Look STYLE, TYPE, TEXT;
    int32_t SortChoice::*value;
    eKind kind;
    int32_t first, count;  // buttons, from Btn00 on
    const Look& look;
    std::vector<int32_t> signs;        // the number of each button's sign, -1 = none
    int32_t label = 0;                 // UI message of the first button; 0: pictures only
    std::vector<int32_t> values = {};  // what each button of ONE stands for, when it is not its number
    std::vector<int32_t> labels = {};  // UI messages that do not follow each other
    int32_t ValueOf(int32_t button) const { return values.empty() ? button : values[static_cast<size_t>(button)]; }
    bool HasBits() const { return kind == BITS || kind == SOME; }
    int32_t PlaceOf(int32_t value_) const;  // the first one for what none stands for
    int32_t LabelOf(int32_t button) const {
        return labels.empty() ? label + button : labels[static_cast<size_t>(button)];
    }
};

class SortWindowRes : public HomeResBase {
public:
    void ContLoad() override { m_RootLayout = CreateUI(GetPath(), eCanvasType::NONE, true); }
    void Destroy() override;
    virtual GameUiObject* RootLayout() const { return m_RootLayout; }

protected:
    virtual std::string GetPath() = 0;
    Ptr<GameUiObject> m_RootLayout;
};

// The window in which the player chooses how a list is ordered and what it shows. Nothing changes until it closes.
class SortWindowForm : public HomeFormBase, public SortChoice {
public:
    // Bits of the filter by a character's kind of attack.
    enum : int32_t {
        ATTACK_FILTER = 1,
        DIFFENCE_FILTER = 2,
        RECOVERY_FILTER = 4,
        SUPPORT_FILTER = 8,
        FILTER_TYPE_NUM = 4
    };
    std::function<void()> DecideAction;  // after "Decide"

    void SetRootLayout(ResBase* res) override { m_SortLayout = As<SortWindowRes>(res); }
    void ContInitStart() override;
    void ContWaitMain() override;
    void ContRelease() override;
    void SetAnimInReq();   // opens it
    void SetAnimOutReq();  // closes and remembers the choice
    bool IsOpen() const { return m_IsOpen; }
    void ResetSortimage();
    void CallbackTennantSelectLayoutBtnAnimEnd(eUiBtnType type);

protected:
    // "set_2": how its parts are named.
    virtual std::string Name() const = 0;
    virtual const std::vector<SortGroup>& Groups() const = 0;
    virtual SortChoice Remembered() const = 0;
    virtual void Remember(const SortChoice& choice) = 0;
    virtual void Opened() {}
    virtual void Decide();
    virtual void BackKey() { SetAnimOutReq(); }
    virtual bool IsBackInTutorial() const { return false; }
    virtual bool LocksChosen() const { return false; }  // what stands chosen takes no touch
    void Cancel();
    Ref<SortWindowRes> m_SortLayout;

private:
    bool HasButton(int32_t number) const;
    AbsoluteLayout* Cursor(const SortGroup& group, int32_t button);
    void SwitchImage(int32_t button, const std::string& slice_base_name, bool active);
    SortChoice m_Prev;  // as it was at the opening
    ::BackKey m_Key;
    bool m_IsOpen = false;
};

// The menu of such a window, which screens make hidden.
template <class Self, class Res, class Form>
class SortWindowMenu : public MenuHomeBase {
public:
    SortWindowMenu() { m_Living.Add(this); }
    static Self* Instance() { return static_cast<Self*>(m_Living.Newest()); }

    void ResInsert() override {
        m_SortLayoutRes = ResCreate<Res>();
        MenuHomeBase::ResInsert();
    }
    void FormInsert() override {
        m_SortLayoutForm = FormCreate<Form>();
        m_SortLayoutForm->SetResBase(m_SortLayoutRes);
    }
    void ContRelease() override { m_Living.Remove(this); }
    void SetSortCompleteAction(std::function<void()> act) {
        if (m_SortLayoutForm) m_SortLayoutForm->DecideAction = std::move(act);
    }
    void SetAnimInReq() {
        if (m_SortLayoutForm) m_SortLayoutForm->SetAnimInReq();
    }

protected:
    Ptr<Res> m_SortLayoutRes;
    Ptr<Form> m_SortLayoutForm;

private:
    static inline LivingMenus<SortWindowMenu> m_Living;
};
