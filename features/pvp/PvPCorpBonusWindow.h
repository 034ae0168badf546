#pragma once
#include "ui/home/HomeWindow.h"

// Which characters are worth more or less in the arena these days, and until when.
class PvPCorpBonusWindowForm : public HomeWindowForm {
public:
    PvPCorpBonusWindowForm();

protected:
    void Fill() override;
    void FillList() override;
};
class PvPCorpBonusWindowMenuStack : public HomeWindowStack {
protected:
    Ptr<HomeWindowForm> CreateForm() override { return New<PvPCorpBonusWindowForm>(); }
};
