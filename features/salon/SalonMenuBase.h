#pragma once
#include "features/salon/data/SalonBaseInfo.h"
#include "framework/screen/MenuHomeBase.h"

// The salon's menu: the entrance with its door keeper, the hostesses, and the way to the talk and back.
class SalonMenuBase : public MenuHomeBase {
public:
    static SalonBaseInfo* Info() { return m_SalonBaseInfo; }  // none before the first visit

private:
    static inline Ptr<SalonBaseInfo> m_SalonBaseInfo;
};
