#pragma once
#include "framework/screen/UiButtonTypes.h"
#include "game/BackKey.h"
#include "net/commands/Shrine.h"
#include "presentation/EffectManager.h"
#include "ui/UiScrollList.h"
#include "ui/home/HeaderAndBar.h"
#include "ui/home/HomeFormBase.h"
#include "ui/home/PartsRes.h"

class CardItemLayout;

class ShrineRes : public PartsRes {
public:
    ENUM(eUi, BG, SHRINE, VISIT, INFO, BENEFITS, BALLOON_VISIT, BALLOON_OFFERING, NUM);
    ShrineRes();
    void SetBanner(const std::string& banner_filename);
    bool IsResReady() override;
};

class ShrineForm : public HomeForm<ShrineRes> {
public:
    ENUM(eShrineStep, SHRINE_WAIT, SHRINE_INFO, SHRINE_PENALTY, SHRINE_TOP);

    void Destroy() override;
    void SetActive(bool active) override;
    void ContInitStart() override;
    void ContWaitMain() override;
    void ContRelease() override;
    void UpdateLayout();
    static std::string CountText(int32_t count);

    std::shared_ptr<const NetShrineGetShrineTop::DecodeData> m_ShrineData;
    std::function<void()> PushVisitBtn, PushOfferingBtn, PenaltyDisp, GachaBanner, PushBenefitsBtn;

private:
    GameUiObject& Ui(ShrineRes::eUi part) const { return (*m_Res)[part]; }
    void SetUpTexts();
    void Pushed(eUiBtnType type);
    void UpdateVisitBalloon();
    void ContList();
    bool ShowInfo();
    void PrevStep();

    eShrineStep m_ShrineStep = eShrineStep::SHRINE_WAIT;
    Ref<UiScrollList> _rewardScrollList;
    bool m_ListFilled = false, m_Left = false;
    EffectManager::Effect m_VisitEffect;
    BackKey m_BackKey;
    HeaderBack m_HeaderBack;
};

// An offer with its price; a touch shows what it is.
class ShrineItemCell : public UiScrollList::CellBase {
public:
    using Offer = NetShrineGetShrineTop::sShopList;
    void Create(const ScrollValue& option) override;
    bool IsReady() override;
    void Release() override;
    Vec2 GetSize() override { return {140, 155}; }
    void Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) override;

private:
    Ptr<CardItemLayout> _itemLayout;
};
