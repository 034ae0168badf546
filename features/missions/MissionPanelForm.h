#pragma once
#include "features/missions/MenuMission2Types.h"
#include "ui/GlowingRow.h"
#include "ui/UiScrollList.h"

class CardILayoutForm;
class CardItemLayoutForm;

// One mission with its reward and its button, which claims that or leads to where the mission is played: what a row and
// the panel above the list share.
class MissionPanelBase : public GlowingRow, public MenuMission2Types {
public:
    static constexpr int32_t SALON_OR_BATTING = 58;  // a mission's kind
    static constexpr int32_t NOT_TRAN_SALON_AND_BATTHING_TRANID = -10;

    void Setup(Ptr<GameUiObject> obj, Ptr<GameUiObject> effect, Ptr<CardItemLayoutForm> item,
               Ptr<CardILayoutForm> chara);
    void SetBtnEnableTouch(bool enable);
    void SetUiObjectActive(bool active);
    void SetGauge(float value);  // 0 to 100
    void SetTextureSlice(const std::string& layer, const std::string& slice);

    std::function<void(eSceneTranType type, int32_t tranId)> SceneTransition;
    std::function<void(Claim claim, int32_t index)> RewardGet;
    Vec2 PanelSize;

protected:
    enum eText { CONTENT, PROGRESS, REWARD, CLAIMED };
    // part: what its marks lie in
    explicit MissionPanelBase(const char* part) : m_Part(part) {}
    void InitButtons() override;
    void ShowState();
    void ShowCard(eRewardKind kind);  // CHARA, ITEM or NONE
    void ShowColour(const char* suffix);
    virtual void CallBackBtnLayout() = 0;  // what its button can do
    // Of the place where a mission that is not done is played.
    static bool IsOpen(const sMissionData& mission, bool rows);

    const std::string m_Part;
    Ptr<CardItemLayoutForm> m_CardItemForm;
    Ptr<CardILayoutForm> m_CardI;
    Mission m_MissionData;

private:
    void CallBackBtnDecideLayout();
};

class MissionPanelForm : public MissionPanelBase {
public:
    MissionPanelForm() : MissionPanelBase("sw_set_ms_mission_panel") {}
    void SetData(Mission mission);
    Vec2 TitleSize;

private:
    void CallBackBtnLayout() override;
};

// The larger panel above the list: what all its missions together bring.
class MissionCompPanelForm : public MissionPanelBase {
public:
    static constexpr int32_t COMP_REWARD_REQ_ID = 1;
    static constexpr const char* COMP_NO_REWARD_IMAGE_ID = "00999999";
    MissionCompPanelForm() : MissionPanelBase("sw_set_ms_mission_panel_b") {}
    void SetData(Mission mission, int32_t nowTab);

private:
    void CallBackBtnLayout() override;
    void ShowPicture();
};

class MissionPanelCell : public UiScrollCell {
public:
    struct MissionArgument {
        std::function<MissionPanelForm*()> GetFormFunc;  // the next free row
    };
    void Create(const ScrollValue& option) override;
    bool IsReady() override { return true; }
    void Release() override { m_MissionPanelForm = nullptr, m_UiObject = nullptr; }
    Vec2 GetSize() override { return m_PanelSize; }
    void Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) override;

private:
    Ref<MissionPanelForm> m_MissionPanelForm;
    Vec2 m_PanelSize;
};
