#pragma once
#include "framework/screen/ResBase.h"
#include "ui/GameUiObject.h"

// The layouts of a home scene's screen: ContLoad makes them right after the construction, or in the next frames when
// this one has made many already, and they are watched until all are there. While an error page is up nothing is made,
// and it counts as ready.
class HomeResBase : public ResBase {
public:
    ENUM(MODE, WAIT, END);
    using eCanvasType = GameUiObject::eCanvasType;
    using AnchorPosition = GameUiObject::AnchorPosition;
    using PoolType = GameUiObject::PoolType;

    bool IsReady() override;
    void Destroy() override;
    virtual bool IsResReady();
    virtual void ContInit() {}  // once, when all layouts are there
    virtual void ContLoad() {}  // makes them, with CreateUI
    // Those of a long list in parts, each in the frame that has room for it; true with the last.
    virtual bool ContLoadPart() { return ContLoad(), true; }

protected:
    HomeResBase();
    Ptr<GameUiObject> CreateUI(const std::string& path, eCanvasType layer, bool raycast = false,
                               AnchorPosition anchor = AnchorPosition::CENTER_CENTER, bool scr_adjust = false,
                               bool scr_w_adjust = false, PoolType poolType = PoolType::None);

    // Night over the harbour, behind lists.
    Ptr<GameUiObject> CreateBackground(eCanvasType layer);

    std::vector<Ptr<GameUiObject>> m_CheckLayoutList;
    MODE m_mode = MODE::WAIT;
    bool m_InitFlg = false;

private:
    void Load();
    void ContCheck();
    bool m_LoadFlg = false;
};
