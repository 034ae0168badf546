#pragma once
#include "presentation/CardGageLayout.h"

class OwnerEquip;
class ParamEquip;
class ParamItem;
class RawImageEx;

// How the small square card of an item or a piece of equipment is drawn; both kinds of card have one.
class CardItemFace {
public:
    static constexpr const char* LAYOUT_PATH = "Layout/res_card/Resources/sub_res_card_item_layout_root";

    GameUiObject* RootLayout() const { return m_RootLayout; }
    GameUiObject* GageLayout() const { return m_GageLayout ? m_GageLayout->RootLayout() : nullptr; }
    bool GetIsReadyLayout() const { return m_IsReadyLayout; }
    void SetItemPicture(int32_t image_id);
    void SetItemTextureId(int32_t texId);  // the same in the plain frame
    void SetNeedFrame(bool need_frame);
    void SetItemNumTxt(const std::string& txt) { SetLine(0, txt); }

    Ref<RawImageEx> m_Image;
    Ptr<GameUiObject> m_RootLayout;
    Ptr<CardGageLayout> m_GageLayout;
    bool m_IsReadyLayout = false, m_NeedFrame = true;

protected:
    // One of them, or an empty slot, or nothing: then the card is hidden.
    struct View {
        const ParamItem* item = nullptr;
        int32_t frameRarity = 0;  // of an item
        const ParamEquip* equip = nullptr;
        const OwnerEquip* owned = nullptr;  // the player's piece
        std::string level;
        bool emptySlot = false;
    };
    void Draw(const View& view);
    void DrawReward(int32_t picture);  // without marks, in the plain frame
    void ShowFrame(bool shown);
    void SetLine(int32_t text, const std::string& txt);
    void HideMarks();
    void Release();

private:
    void SetFrame(const std::string& frame, const std::string& back);
    void SetFrameNumber(int32_t number);
    bool m_ShowsLevel = false;      // of a piece of equipment
    bool m_HasLine[2] = {};         // what is written stands on a dark foot
};
