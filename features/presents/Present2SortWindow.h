#pragma once
#include "features/presents/PresentChoiceWindow.h"

// How the player wants to see the presents that wait for him. The box keeps it while it is open.
class Present2SortWindowMenuStack : public MenuStackBase {
public:
    explicit Present2SortWindowMenuStack(std::function<void()> act) : mAct(std::move(act)) {}
    void MenuInsert() override;
    std::function<void()> mAct;  // after "Decide"
};

class Present2SortWindowRes : public SortWindowRes {
public:
    static constexpr const char* LAYOUT_PATH = "Layout/mw_sort/root_mw_sort_present_2_layout_root";

protected:
    std::string GetPath() override { return LAYOUT_PATH; }
};

class Present2SortWindowForm : public PresentChoiceForm {
protected:
    std::string Name() const override { return "present_2"; }
    const std::vector<SortGroup>& Groups() const override;
    void SetTexts(GameUiObject& window) override;
    SortChoice Remembered() const override;
    void Remember(const SortChoice& choice) override;
};

class Present2SortWindowMenu : public PresentChoiceMenu {
public:
    void ResInsert() override;
    void FormInsert() override { MakeWindow<Present2SortWindowRes, Present2SortWindowForm>(m_Res); }
    std::function<void()> mAct;

protected:
    void Decided() override;
    Ptr<Present2SortWindowRes> m_Res;
};
