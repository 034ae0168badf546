#pragma once
#include "engine/base/Base.h"

class GameUiObject;

// The small square card of an item, a piece of equipment or a reward. At most one of them is shown.
class CardItemLayout : public Object {
public:
    static constexpr const char* LAYOUT_PATH = "Layout/res_card/Resources/sub_res_card_item_layout_root";

    void SetLayout(Ptr<GameUiObject> obj = {});  // none: an element of its own
    bool GetIsReadyLayout() const { return m_IsReadyLayout; }
    GameUiObject* RootLayout() const { return m_RootLayout; }
    void ReleaseLayout();

    void SetItemId(int32_t id);
    void SetParamEquipId(int32_t id, int32_t equipLv, int32_t equipAbiLv);
    void SetRewardItem(int32_t kind, int32_t id);  // eRewardKind
    void SetItemPicture(int32_t image_id);
    void SetSkillIcon(int32_t image_id);
    void SetRenderFlgRare(bool flg);  // the frame and what lies behind it
    void SetItemNumTxt(const std::string& txt);
    void SetTouchCharaStatusOpen(bool setFlg);

    bool m_IsReadyLayout = false;
    Ptr<GameUiObject> m_RootLayout;

private:
    void ShowPicture();
    void SetFrame(const std::string& number);
    int32_t m_ItemId = -1, m_pEquipId = -1, m_EquipLevel = 1, m_EquipAbilityLevel = 1;
};
