#pragma once
#include "framework/screen/MenuStackBase.h"

class TitleMenuTitleLogo;

// The title's screens. This one stays below the others and starts them.
class TitleMenuStackBase : public MenuStackBase {
public:
    void MenuInsert() override;
};

class TitleMenuBase : public MenuBase {
public:
    void FormInsert() override;
};

// The maker's logo and the caution, then the title itself.
class TitleMenuStackMakerLogo : public MenuStackBase {
public:
    void MenuInsert() override;
};

class TitleMenuStackTitleLogo : public MenuStackBase {
public:
    void MenuInsert() override;
    bool IsFinish() override;
    TitleMenuTitleLogo* MenuTitleLogo() const { return m_MenuTitleLogo; }

private:
    Ref<TitleMenuTitleLogo> m_MenuTitleLogo;
};
