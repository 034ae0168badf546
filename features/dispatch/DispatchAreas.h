#pragma once
#include "assets/UiDLTexture.h"
#include "features/dispatch/DispatchRes.h"

class OwnerArea;
class UiBoostDtlLayout;

// The choice among the areas: a panel for each, with the state of its party.
class DispatchAreas : public Object {
public:
    DispatchAreas(DispatchRes& res, std::function<void(int32_t area)> choose, std::function<void()> explain);
    ~DispatchAreas() override;
    void Open();
    void Close();
    void Update();  // once a frame, so that the time runs
    void ShowRanks();

private:
    void InitPanel(size_t panel);
    void ShowState(size_t panel);
    DispatchRes& m_Res;
    const std::function<void(int32_t)> m_Choose;
    std::vector<Ptr<UiDLTexture>> m_AreaPanelTexture;
    std::vector<Ptr<UiBoostDtlLayout>> m_BoostDtlLayout;  // none for a closed area
};
