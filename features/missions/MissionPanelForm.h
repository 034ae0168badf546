#pragma once
#include "features/missions/MenuMission2Types.h"
#include "framework/screen/FormBase.h"
#include "framework/screen/ResBase.h"
#include "framework/screen/UiButtonTypes.h"
#include "ui/UiScrollList.h"

class AbsoluteLayout;
class CardILayoutForm;
class CardItemLayoutForm;

// The rows of the missions' list, each with what glows in its button.
class MissionPanelRes : public ResBase {
public:
    ENUM(MODE, LOAD, WAIT, END);
    MissionPanelRes() { JobAdd(&MissionPanelRes::ResExec); }
    void Setup(const std::string& path, int32_t num);
    bool IsReady() override { return m_mode == MODE::END; }
    void Destroy() override;
    std::vector<Ptr<GameUiObject>> m_UiObject, m_EffectObj;

private:
    void ResExec();
    MODE m_mode = MODE::LOAD;
};

// One mission with its reward and its button, which claims that or leads to where the mission is played: what a row and
// the panel above the list share.
class MissionPanelBase : public FormBase, public MenuMission2Types {
public:
    ENUM(MODE, INIT, BTN_INIT, IDLE, LOOP);
    static constexpr int32_t SALON_OR_BATTING = 58;  // a mission's kind
    static constexpr int32_t NOT_TRAN_SALON_AND_BATTHING_TRANID = -10;

    void Setup(Ptr<GameUiObject> obj, Ptr<GameUiObject> effect, Ptr<CardItemLayoutForm> item,
               Ptr<CardILayoutForm> chara);
    void BtnAnimLoopSet(float time);  // from there on
    float BtnAnimTime() const;
    void SetActive(bool active) override;
    void SetBtnEnableTouch(bool enable);
    void SetUiObjectActive(bool active);
    void Play(const char* from, const char* to);
    void SetGauge(float value);  // 0 to 100
    void SetTextureSlice(const std::string& layer, const std::string& slice);
    GameUiObject* UiObject() const { return m_UiObject; }

    std::function<void(eSceneTranType type, int32_t tranId)> SceneTransition;
    std::function<void(Claim claim, int32_t index)> RewardGet;
    Vec2 PanelSize;

protected:
    enum eText { CONTENT, PROGRESS, REWARD, CLAIMED };
    // part: what its marks lie in
    explicit MissionPanelBase(const char* part) : m_Part(part) { JobAdd(&MissionPanelBase::JobExec); }
    void ShowState();
    void ShowCard(eRewardKind kind);  // CHARA, ITEM or NONE
    void ShowColour(const char* suffix);
    virtual void CallBackBtnLayout() = 0;  // what its button can do
    // Of the place where a mission that is not done is played.
    static bool IsOpen(const sMissionData& mission, bool rows);

    const std::string m_Part;
    Ptr<GameUiObject> m_UiObject, m_EffectObject;
    Ptr<CardItemLayoutForm> m_CardItemForm;
    Ptr<CardILayoutForm> m_CardI;
    Mission m_MissionData;

private:
    void JobExec();
    void CallBackBtnDecideLayout();
    void Loop();
    Ref<AbsoluteLayout> m_BtnAnimAbs;
    MODE m_Mode = MODE::INIT;
    bool m_LoopAnimSetFlg = false;
};

class MissionPanelForm : public MissionPanelBase {
public:
    MissionPanelForm() : MissionPanelBase("sw_set_ms_mission_panel") {}
    void SetData(Mission mission);
    std::function<void()> LoopAnimStartKeySyncFunc;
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
