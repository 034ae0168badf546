#pragma once
#include "features/gacha/MenuGachaPerformanceTypes.h"
#include "framework/screen/FormBase.h"
#include "ui/GameUiObject.h"

class UiDLTexture;

// Forms over layouts that their maker brings, for screens around a draw: the show itself needs none of them.
class GachaPanelForm : public FormBase, public MenuGachaPerformanceTypes {
public:
    GachaPanelForm() { JobAdd(&GachaPanelForm::ContMain); }
    void Setup(Ptr<GameUiObject> layout) { m_UiObj = std::move(layout); }
    void SetActive(bool active) override { m_UiObj->SetRaycastTargetTemp(active); }
    bool IsReady() const { return m_IsReady; }
    GameUiObject* UiObject() const { return m_UiObj; }

protected:
    virtual void PanelInitLayout() = 0;  // once, when the layout is there
    Ptr<GameUiObject> m_UiObj;

private:
    void ContMain();
    bool m_IsReady = false;
};

// A part of a lantern, in the look of its grade. By its number: 1 the crest, 2 the body, 21 the right half.
class GachaBallForm : public GachaPanelForm {
public:
    ENUM(eAnimState, NONE, ONECE, LOOP);
    int32_t m_GachaBallNum = 0, m_Rare = 0;
    eAnimState m_AnimState = eAnimState::NONE;

protected:
    void PanelInitLayout() override;
};

// One of five effects behind a card.
class GachaCardSubPerformanceForm : public GachaPanelForm {
public:
    static constexpr int32_t EFFECTS = 5;
    static std::string LayerOf(int32_t effect);
    void StartAnim();
    void ParentRemove();  // stays where it is
    int32_t m_CardEfType = 0;

protected:
    void PanelInitLayout() override {}
};

// The place behind a result.
class GachaResultLayoutForm : public GachaPanelForm {
public:
    static constexpr const char* BG_ASET_PATH = "res_bg_0000000_set";
    void Destroy() override;
    virtual void InfoUpdate();

protected:
    void PanelInitLayout() override;

private:
    Ptr<UiDLTexture> m_BgTexture;
};

// The same above everything, with a button that goes on.
class GachaCardListLayoutForm : public GachaResultLayoutForm {
public:
    std::function<void()> PushOkButtonFunc;

protected:
    void PanelInitLayout() override;
};

// That with the name of who came, and a way past the rest.
class GachaGetCardConfirmationForm : public GachaCardListLayoutForm {
public:
    void InfoUpdate() override;
    std::string m_Name;
    bool m_SkipRenderFlg = true;
};

// Asks whether it is to be this card, or only shows it.
class GachaCardSelectConfirmForm : public GachaPanelForm {
public:
    bool IsClose() const { return m_UiObj->ChkInOutAnimOutComp(); }
    void SetRender(bool visible) { m_UiObj->SetActive(visible); }
    std::function<void()> PushOkBtnFunc, PushCancelBtnFunc;
    bool m_OkBtnEnable = true;

protected:
    void PanelInitLayout() override;

private:
    void PushBtn(eUiBtnType type);
};

// A note below a table of rates.
class GachaRateAnnotationPanelForm : public GachaPanelForm {
public:
    Vec2 Size() const;
    std::string m_AnnotationText;

protected:
    void PanelInitLayout() override { m_UiObj->SetText(0, m_AnnotationText); }
};
