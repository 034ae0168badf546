#pragma once
#include "assets/UiDLTexture.h"
#include "data/player/OwnerTown.h"
#include "features/dispatch/DispatchRes.h"
#include "framework/screen/UiButtonTypes.h"

class OwnerArea;
class UiBoostDtlLayout;

// An area: its stores, of which one is chosen, and the party that goes there.
class DispatchStores : public Object {
public:
    ENUM(eAct, INVEST, MISSION, GO, RETURN, CANCEL, RESULT, REWARDS, MEMBERS);
    DispatchStores(DispatchRes& res, std::function<void(eAct act)> act);
    ~DispatchStores() override;
    void Open(int32_t area);
    void Close();
    void Show();    // anew, with what the server has told
    void Update();  // once a frame, so that the time runs

private:
    void InitLeft();
    void InitRight();
    void ShowArea(OwnerArea& area);
    void ShowRewards(const OwnerArea& area);
    void HideRewards();
    void ShowStores(OwnerArea& area);
    void ShowParty(const DispatchList& party);
    void Choose(int32_t store);
    void OnButton(bool left, eUiBtnType type);
    GameUiObject& Left() const { return m_Res[DispatchRes::LEFT]; }
    GameUiObject& Right() const { return m_Res[DispatchRes::RIGHT]; }
    DispatchRes& m_Res;
    const std::function<void(eAct)> m_Act;
    Ptr<UiDLTexture> m_BuildingTexture;
    Ptr<UiBoostDtlLayout> m_ReturnBoost;
    int32_t m_Area = -1, m_TenantItemNum = 0;
};
