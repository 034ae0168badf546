#pragma once
#include <array>

#include "engine/base/DateTime.h"
#include "framework/screen/FormBase.h"
#include "framework/screen/UiButtonTypes.h"
#include "scenes/SceneHomeTypes.h"
#include "ui/home/HomeResBase.h"
#include "ui/home/SideModel.h"

class CardILayoutForm;
class CardItemLayoutForm;

struct MenuPanelMissionTypes {
    struct sRewardCompleteList {
        int16_t kind = 0;  // eRewardKind
        int32_t value = 0, count = 0;
        int16_t levelMax = 0, level = 0, awaken = 0, transcends = 0;
    };
    struct sAchieveCompleteList : sRewardCompleteList {
        int16_t no = 0, achieveId = 0;
        std::string achieveContent;
        DateTime endDt;
        int32_t targetKbn = 0;
        int64_t targetCount = 0, qualityCount = 0;
        SceneHomeTypes::eSceneTranType tranType = SceneHomeTypes::eSceneTranType::NONE;
        int32_t rewardFlg = 0;   // 1: done
        int32_t presentFlg = 0;  // 1: its reward was given, and nobody has seen it; -1: seen just now
    };
    // The board, shared by its menu and its form.
    struct sAchieveData {
        std::vector<sAchieveCompleteList> achieveCompleteList;  // by panel
        std::vector<sRewardCompleteList> rewardCompleteList;    // for all of them
        int16_t completeFlg = 0;
        std::string eventName, charaLines;
        int32_t backImgId = 0, charaImgId = 0;
    };
    static constexpr int32_t PANEL_NUM = 9;
};

// The board's layouts with a panel for each mission, and the character beside it.
class PanelMissionRes : public HomeResBase, public MenuPanelMissionTypes {
public:
    static constexpr const char* UI_PANEL_PATH = "Layout/m_panel/sub_m_panel_layout_root";
    ENUM(eLayoutAnchorPos, bc, bl, cl, cr, NUM);  // lower strip, its title, the great reward, the panels
    void ContLoad() override;
    bool IsResReady() override;
    void Destroy() override;
    void SetCharaImageId(int32_t id) { m_SpineCharaId = id; }

    std::array<Ptr<GameUiObject>, eLayoutAnchorPos::NUM> m_LayoutObj;
    std::array<Ptr<GameUiObject>, PANEL_NUM> m_PanelObj, m_ItemCard, m_CharaCard;
    Ptr<GameUiObject> m_BgObj;
    SideModel m_Spine;

private:
    int32_t m_SpineCharaId = 0;
    bool m_SpineLoading = false, m_Arranged = false;
};

class PanelMissionForm : public FormBase, public MenuPanelMissionTypes {
public:
    ENUM(MODE, INIT, BTN_INIT, IDLE, CHARA_INFO_OPEN_WAIT, CHARA_INFO_OPEN, CHARA_INFO, END);
    PanelMissionForm() { JobAdd(&PanelMissionForm::JobExec); }
    void Setup(Ptr<PanelMissionRes> res, std::vector<Ptr<CardItemLayoutForm>> cardItem,
               std::vector<Ptr<CardILayoutForm>> cardI);
    void SetAchieveData(std::shared_ptr<sAchieveData> data) { m_AchieveData = std::move(data); }
    void InitializeLayout();
    void PlayClear(int32_t panel);  // when it is done
    bool IsClearing(int32_t panel) const;
    void HideCover(int32_t panel);
    void Comp();
    bool IsStopCompAnim() const;
    void SetInAnim() { Slide("s_00", "e_00"), m_MissionRes->m_Spine.SpineMoveIn(); }
    void SetOutAnim() { Slide("s_02", "e_02"), m_MissionRes->m_Spine.SpineMoveOut(); }
    void SetActive(bool active) override;
    void Destroy() override;

    std::function<void(SceneHomeTypes::eSceneTranType type)> TransitionFunc;

private:
    void JobExec();
    void Slide(const char* from, const char* to);
    void ShowPanel(int32_t panel);
    void CallBackBtnDecideLayout(eUiBtnType type);
    const sAchieveCompleteList* MissionOf(int32_t panel) const;

    Ptr<PanelMissionRes> m_MissionRes;
    std::vector<Ptr<CardItemLayoutForm>> m_CardItemForm;
    std::vector<Ptr<CardILayoutForm>> m_CardIForm;
    std::shared_ptr<sAchieveData> m_AchieveData;
    MODE m_Mode = MODE::INIT;
};
