#pragma once
#include "engine/base/Math.h"

class GameUiObject;
class Material;
class RawImageEx;
class Texture;

struct QuestSelectResTypes {
    ENUM(eTopLayoutKind, NORMAL, NO_EVENT, NO_VASK, NO_VASK_AND_EVENT);
    ENUM(ePanelScale, NORMAL, SMALL);
    ENUM(eMAIN_LAYOUT_ANCHOR_POS, cc, tl, fr, fr2, bl, bc, NUM);
    static constexpr int32_t TOP_PANEL_NUM = 8, SIDE_TAB_NUM = 6, HD_TAB_NUM = 5;
    static constexpr int32_t ROWS = 9;  // of a list: as many as a 4:3 picture shows
    // Of the board, by its places.
    static constexpr ePanelScale PanelScaleList[TOP_PANEL_NUM] = {
        ePanelScale::NORMAL, ePanelScale::NORMAL, ePanelScale::SMALL,  ePanelScale::SMALL,
        ePanelScale::SMALL,  ePanelScale::SMALL,  ePanelScale::NORMAL, ePanelScale::NORMAL};

    // How an image looks, to be put back after a picture of its own was shown there.
    struct PanelTexData {
        explicit PanelTexData(const RawImageEx& image);
        void SetPanelData(RawImageEx* image) const;
        static void SetNullData(RawImageEx* image);  // all of its texture, plain
        std::shared_ptr<Texture> m_Texture, m_AlphaTexture;
        std::shared_ptr<Material> m_Material, m_MaterialMul, m_MaterialAdd;
        Rect m_Uv;
    };

    // A whole picture in place of a slice; the glow of a button adds to what is below it.
    ENUM(ePaste, PLAIN, GLOW);
    static void Paste(RawImageEx* image, const std::shared_ptr<Texture>& texture, ePaste how = ePaste::PLAIN);
    // On a button's face and glow.
    static void PasteOnButton(GameUiObject& part, const std::string& button, const std::shared_ptr<Texture>& texture);
};
