#pragma once
#include "features/presents/PresentRules.h"
#include "framework/screen/FormBase.h"
#include "framework/screen/ResBase.h"
#include "framework/screen/UiButtonTypes.h"
#include "ui/UiScrollList.h"

class AbsoluteLayout;
class CardILayoutForm;
class CardItemLayoutForm;

// The rows of the present box's list, each with what glows in its button.
class PresentPanelRes : public ResBase {
public:
    static constexpr const char* PANEL_EFFECT_PATH = "Layout/c_win/sub_c_win_btn_ef_s_layout_root";
    ENUM(MODE, LOAD, WAIT, END);
    PresentPanelRes() { JobAdd(&PresentPanelRes::ResExec); }
    void Setup(const std::string& path, int32_t panelNum);
    bool IsReady() override { return m_mode == MODE::END; }
    void Destroy() override;
    std::vector<Ptr<GameUiObject>> m_UiObject, m_EffectObj;

private:
    void ResExec();
    MODE m_mode = MODE::LOAD;
};

// One present.
class PresentPanelForm : public FormBase, public MenuPresent2Types {
public:
    ENUM(MODE, INIT, BTN_INIT, IDLE, LOOP);
    PresentPanelForm() { JobAdd(&PresentPanelForm::JobExec); }
    void Setup(Ptr<GameUiObject> row, Ptr<GameUiObject> effect);
    void SetCards(Ptr<CardILayoutForm> chara, Ptr<CardItemLayoutForm> item) {
        m_CardIForm = std::move(chara), m_CardItemForm = std::move(item);
    }
    void SetPresentData(std::shared_ptr<sPresentData> data) { m_PresentData = std::move(data); }
    void ChangePresentData(std::shared_ptr<sPresentData> data);
    void BtnAnimLoopSet(float time);  // from there on
    float BtnAnimTime() const;
    void SetActive(bool active) override;
    void SetBtnEnableTouch(bool enable);
    void Play(const char* from, const char* to);
    GameUiObject* UiObj() const { return m_UiObj; }

    std::function<void(int64_t presentId)> PresentGetComStartFunc;
    std::function<void(std::vector<PresentRules::sNotGetItem>)>
        UnitNotGetFunc;  // a character for whom there is no room
    std::function<void(bool on)> CheckBoxChangeFunc;
    std::function<void()> LoopAnimStartKeySyncFunc;
    std::function<void(bool enable)> PushReceivedBtnFunc;

private:
    void JobExec();
    void CallBackBtnDecideLayout(eUiBtnType type);
    void DataSetLayout();
    void ShowReward();
    void ShowCheck();
    void ShowButtons(bool shown);
    void Loop();

    Ptr<GameUiObject> m_UiObj, m_EffectObject;
    std::shared_ptr<sPresentData> m_PresentData;
    Ptr<CardILayoutForm> m_CardIForm;
    Ptr<CardItemLayoutForm> m_CardItemForm;
    Ref<AbsoluteLayout> m_BtnAnimAbs;
    MODE m_Mode = MODE::INIT;
    bool m_LoopAnimSetFlg = false;
};

class PresentPanelCell : public UiScrollList::CellBase {
public:
    struct PresentArgument {
        std::function<PresentPanelForm*()> GetFormFunc;  // the next free row
    };
    using Item = std::shared_ptr<MenuPresent2Types::sPresentData>;
    void Create(const ScrollValue& option) override;
    bool IsReady() override { return true; }
    void Release() override { m_PresentPanelForm = nullptr, m_UiObject = nullptr; }
    void Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) override;

private:
    Ref<PresentPanelForm> m_PresentPanelForm;
};
