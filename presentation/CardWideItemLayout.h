/*
 * Offers one way of drawing wide item cards to two owners: an object that also carries a gauge and
 * a button, and a form driven by a job. Both inherit the drawing from a base without state, and
 * each holds its own layout, item and ready flag. InitLayout comes first in both, and pictures
 * appear only after the flag is set.
 */
#pragma once
#include "framework/screen/FormBase.h"
#include "presentation/CardGageLayout.h"

class ParamItem;
class RawImageEx;

// The card of an item that is not square: the plate of an event with its rim and emblem, or a stamp.
class CardWideItemFace {
public:
    static constexpr const char* LAYOUT_PATH = "Layout/res_plate/sub_res_card_item_layout_root";
    static bool IsTarget(const ParamItem& item);

protected:
    ENUM(eEmblem, OWN, WITH_RIM);  // whether a plate without a rim may have an emblem
    static void Draw(GameUiObject& card, const ParamItem& item, eEmblem emblem);
    static void Clear(GameUiObject* card);
};

class CardWideItemLayout : public Object, public CardWideItemFace {
public:
    using Callback = std::function<void(CardWideItemLayout*)>;
    void InitLayout(Ptr<GameUiObject> obj = {});  // none: an element of its own
    void SetCallbackInitLayout(Callback callback);
    void ReleaseLayout();
    bool GetIsReadyLayout() const { return m_IsInitReady; }
    GameUiObject* RootLayout() const { return m_RootLayout; }
    // Null before InitLayout and after ReleaseLayout.
    GameUiObject* GageLayout() const { return m_GageLayout ? m_GageLayout->RootLayout() : nullptr; }

    void SetItemNumText(const std::string& txt);
    void SetRewardItem(int32_t kind, int32_t id);  // items only
    void SetItemTexture();
    void SetBtnAct(std::function<void()> act);
    void SetTouchItemStatusOpen(bool setFlg);
    void StatusOpen();

    Ptr<GameUiObject> m_RootLayout;
    Ptr<CardGageLayout> m_GageLayout;
    Callback m_InitAct;
    std::function<void()> m_BtnTouchAct;
    // Borrowed from the master data and not deleted here; null until an item has been set.
    ParamItem* m_ItemParam = nullptr;
    int32_t m_ItemId = 0;
    bool m_TouchCharaStatusOpen = false, m_IsInitReady = false;
};

class CardWideItemLayoutForm : public FormBase, public CardWideItemFace {
public:
    ENUM(MODE, INIT, IDLE);
    // The job is registered from the start, and does nothing as long as there is no root layout.
    CardWideItemLayoutForm() { JobAdd(&CardWideItemLayoutForm::JobExec); }
    CardWideItemLayoutForm* InitLayout(Ptr<GameUiObject> obj);
    // Called by the job when the layout is ready, not in place of the one above.
    void InitLayout();
    void SetItemId(int32_t id);
    void SetRewardItem(int32_t kind, int32_t id);
    void SettingTexture();
    void Destroy() override;

    Ptr<GameUiObject> m_RootLayoutObj;
    ParamItem* m_ItemParam = nullptr;
    MODE m_Mode = MODE::INIT;
    int32_t m_ItemId = 0;
    bool m_IsReadyLayout = false;

private:
    void JobExec();
};
