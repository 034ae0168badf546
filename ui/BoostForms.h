#pragma once
#include "ui/UiBadges.h"
#include "ui/home/HomeFormBase.h"
#include "ui/home/HomeResBase.h"

// Boost badges that are forms of a home screen of their own, with their layouts.
class BoostBadgeRes : public HomeResBase {
public:
    GameUiObject* UiObject() const { return m_UiObject; }
    void ContLoad() override { m_UiObject = CreateUI(m_Path, eCanvasType::NONE); }
    bool IsResReady() override { return !m_UiObject || m_UiObject->ChkInitLayout(); }
    void Destroy() override {
        HomeResBase::Destroy();
        m_UiObject = nullptr;
    }

protected:
    explicit BoostBadgeRes(const char* path) : m_Path(path) {}
    const char* m_Path;
    Ptr<GameUiObject> m_UiObject;
};
struct BoostDtlRes : BoostBadgeRes {
    static constexpr const char* LAYOUT_PATH = UiBoostDtlLayout::LAYOUT_PATH;
    BoostDtlRes() : BoostBadgeRes(LAYOUT_PATH) {}
};
struct BoostSRes : BoostBadgeRes {
    static constexpr const char* LAYOUT_PATH = UiBoostSLayout::LAYOUT_PATH;
    BoostSRes() : BoostBadgeRes(LAYOUT_PATH) {}
};
struct BoostVipRes : BoostBadgeRes {
    static constexpr const char* LAYOUT_PATH = "Layout/c_parts/sub_c_parts_boost_vip_layout_root";
    BoostVipRes() : BoostBadgeRes(LAYOUT_PATH) {}
};

// Shows the types of its list in turns. Adding one does not start it.
class BoostBadgeForm : public HomeFormBase {
public:
    void SetRootLayout(ResBase* res) override;
    void Destroy() override;
    void SetActive(bool active) override;  // its touches
    void SetDispActive(bool active);
    void AddBoostType(int32_t inType) { m_BoostTypeList.push_back(inType); }
    virtual void StartBoostAnime() = 0;
    void StopBoostAnime();
    GameUiObject* RootLayout() const { return m_UiObject; }

protected:
    explicit BoostBadgeForm(const char* sheet) : m_Sheet(sheet) {}
    std::string Layer() const { return "sub_" + m_Sheet.substr(4) + "_" + m_Sheet; }
    void Paint();  // the present type
    void Play();
    void Next();
    const std::string m_Sheet;  // the name of its picture
    Ptr<GameUiObject> m_UiObject;
    std::vector<int32_t> m_BoostTypeList;
    int32_t m_NowBoostAnimeIndex = 0;
    bool m_StopAnimeFlg = true;
};

class BoostDtlForm : public BoostBadgeForm {
public:
    ENUM(eBoostType, REWARD_ITEM_GET_UP = 1, REWARD_ITEM_NUM_UP, AFFINITY_UP_UP, RETURN_DISCOUNT, MEDAL_GET_UP,
         COST_CUT, KIZUNA_P_GET_UP, EXP_GET_UP, ALL_UNLOCK, STRENGH_DISCOUNT, ADD_BONUS, POINT_UP, STAMINA_CUT);
    BoostDtlForm() : BoostBadgeForm("img_c_parts_boost_dtl") {}
    void BoostTypeListClear();
    void StartBoostAnime() override;
    void ContInitStart() override { m_NowBoostAnimeIndex = 0; }
    void ContWaitMain() override;
};

class BoostSForm : public BoostBadgeForm {
public:
    using eBoostSType = UiBoostSLayout::eBoostSType;
    BoostSForm() : BoostBadgeForm("img_c_parts_boost_s") {}
    void StartBoostAnime() override;
    void ContInitStart() override { m_NowBoostAnimeIndex = -1; }  // the first type comes with the first step
    void ContWaitMain() override;
};
