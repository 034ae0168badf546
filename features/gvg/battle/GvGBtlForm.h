#pragma once
#include "features/gvg/battle/MenuGvGBtlRes.h"
#include "framework/screen/FormBase.h"
#include "framework/util/OfPlayer.h"

// A part of the battle screen over its layouts.
class GvGBtlForm : public FormBase, public MenuGvGBtlResTypes {
public:
    void Initialize(MenuGvGBtlRes* res) {
        m_Res = res;
        Init();
    }
    void Destroy() override {
        FormBase::Destroy();
        m_Res = nullptr;
    }

protected:
    virtual void Init() {}
    GameUiObject& Ui(ePart part) const { return *(*m_Res)[part]; }
    Ref<MenuGvGBtlRes> m_Res;

#ifdef DEVTOOLS
public:
    static inline OfProgram<bool> m_ShowsDebugButtons = false;

protected:
    // A column of buttons at that place, in percent of the screen's width.
    using DebugButtons = std::initializer_list<std::pair<const char*, std::function<void()>>>;
    static void ShowDebugButtons(float left, DebugButtons buttons);
#endif
};

// Numbers of pictures, a digit each: `image` followed by a letter, the ones first. Digits that the number does not have
// are hidden; `parent` is the view around the images.
struct GvGDigits {
    const char *image, *letters, *slice, *parent = "";
};
void SetDigits(GameUiObject& ui, const GvGDigits& digits, int64_t value, const char* slice = nullptr);

// A plate with somebody's picture that slides in from a side, stays and slides out.
class GvGSidePanel {
public:
    // Its character's picture is being loaded already. That an order was earned is told without a sound, and the way in
    // counts as part of the stay.
    void Start(MenuGvGBtlRes* res, MenuGvGBtlResTypes::ePart part, bool isOrder = false);
    bool Update();  // true when it is over
    void Skip();
    bool IsOver() const { return m_State == DONE; }
    std::function<void()> m_OnIn, m_OnStands, m_OnStayed, m_OnOut;

private:
    enum { DONE, LOAD, IN, STAY, OUT } m_State = DONE;
    Ref<MenuGvGBtlRes> m_Res;
    MenuGvGBtlResTypes::ePart m_Part{};
    bool m_IsOrder = false;
    float m_Timer = 0;
};
