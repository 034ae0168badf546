#pragma once
#include "presentation/CardItemLayout.h"
#include "ui/home/HomeWindow.h"

// Asks whether the player offers what he has brought.
class ShrineDialogForm : public HomeWindowForm {
public:
    explicit ShrineDialogForm(std::function<void()> act)
        : HomeWindowForm({"c_win/root_c_win_item2"}), m_Act(std::move(act)) {}
    void ContRelease() override;

protected:
    void Fill() override;
    bool IsFilled() const override { return m_ItemLayout->GetIsReadyLayout(); }
    void FillList() override;
    void PushBtn(eUiBtnType type) override;

private:
    std::function<void()> m_Act;
    Ptr<CardItemLayout> m_ItemLayout;
};

class ShrineDialogMenuStack : public HomeWindowStack {
public:
    explicit ShrineDialogMenuStack(std::function<void()> act) : m_Act(std::move(act)) {}

protected:
    Ptr<HomeWindowForm> CreateForm() override { return New<ShrineDialogForm>(m_Act); }
    std::function<void()> m_Act;
};
