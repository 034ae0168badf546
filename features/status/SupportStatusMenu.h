#pragma once
#include "ui/home/MenuHomeBase.h"

class SupportStatusForm;
class SupportStatusRes;

// A small window about a support character: what it adds to the card that it supports, and a button that takes it off.
// The stack of the support selection makes it; whoever opens it looks whether it is there.
class SupportStatusMenu : public MenuHomeBase {
public:
    SupportStatusMenu();
    ~SupportStatusMenu() override;
    static SupportStatusMenu* Instance() { return m_Instance; }

    // index: the place among the supports, from 0. support: it may be taken off.
    void Open(int64_t baseUnitDbId, int64_t supportUnitDbId, int32_t index, bool support);
    void SetSupportListRefreshAction(std::function<void()> action) { _supportListRefreshAction = std::move(action); }

    void ResInsert() override;
    void FormInsert() override;

private:
    void Remove(int64_t baseUnitDbId, int32_t index);  // index: from 1
    static inline Ref<SupportStatusMenu> m_Instance;
    Ptr<SupportStatusRes> _res;
    Ptr<SupportStatusForm> _form;
    std::function<void()> _supportListRefreshAction;
};
