#pragma once
#include "presentation/CardItemFace.h"

class UiBoostSLayout;

// The small square card of an item, a piece of equipment or a reward. At most one of them is shown.
class CardItemLayout : public Object, public CardItemFace {
public:
    using Callback = std::function<void(CardItemLayout*)>;
    ~CardItemLayout() override;

    void SetLayout(Ptr<GameUiObject> obj = {});  // none: an element of its own
    void SetCallbackInitLayout(Callback callback);
    void ReleaseLayout();
    UiBoostSLayout* BoostSLayout() const { return m_BoostSLayout; }

    void SetItemId(int32_t id);
    void SetEquipId(int64_t id);  // the player's piece; 0: an empty slot
    void SetParamEquipId(int32_t id, int32_t equipLv = 1, int32_t equipAbiLv = 1);
    void SetRewardItem(int32_t kind, int32_t id);  // eRewardKind
    void SetPicture();                             // anew
    int32_t GetItemId() const { return m_ItemId; }
    int64_t GetEquipId() const { return m_EquipId; }
    int32_t GetParamEquipId() const { return m_pEquipId; }

    void SetSkillIcon(int32_t image_id);
    void SetRenderFlgRare(bool flg) { ShowFrame(flg); }  // the frame and what lies behind it
    void SetRaycastTarget(bool flg);
    void SetBtnRaycastTarget(bool active);
    void SetEquipLevelTxt(const std::string& txt) { SetLine(1, txt); }
    void DispBlank();

    void SetTouchCharaStatusOpen(bool setFlg);
    // What the window of a piece of equipment offers.
    void SetEquipBtnFlg(bool inSell, bool inStr, bool inEqu, bool isRlsPoten) {
        m_isEquipSellBtn = inSell, m_isEquipStrBtn = inStr, m_isEquipEquBtn = inEqu,
        m_isReleasePotentialBtn = isRlsPoten;
    }
    void SetQuestInfoFlg(bool inValue) { m_isQuestInfo = inValue; }
    void SetBtnAct(std::function<void(int32_t index)> act);
    PROPERTY(int32_t, IndexNo, m_IndexNo)
    void StatusOpen();  // the window of what it shows

    int32_t Type = 0;  // its owner's own
    Callback m_InitAct;
    std::function<void(int32_t)> m_BtnTouchAct;
    Ptr<UiBoostSLayout> m_BoostSLayout;
    int64_t m_EquipId = -1;
    int32_t m_ItemId = -1, m_pEquipId = -1, m_EquipLevel = 1, m_EquipAbilityLevel = 1, m_IndexNo = 0;
    float m_UiCardLongPressTimer = 0;
    bool m_TouchCharaStatusOpen = false, m_isQuestInfo = false, m_isEquipSellBtn = true, m_isEquipStrBtn = true,
         m_isEquipEquBtn = true, m_isReleasePotentialBtn = true;

private:
    void InitLayout();
    void Held(UiButtonAnimeBase* sender, const UiButtonAnimeEventArgs& args);
    bool m_IsStarted = false;
};
