#pragma once
#include "presentation/RenderTextureMan.h"

class GameUiSpine;
class RawImageEx;

// The figure in a panel of a deck: its face, drawn into a place of the shared texture.
class PanelFigure {
public:
    PanelFigure() = default;
    PanelFigure(const PanelFigure&) = delete;
    PanelFigure& operator=(const PanelFigure&) = delete;
    ~PanelFigure() { Release(); }

    void Show(int32_t model, RawImageEx* image);
    void Cont();                                        // once a frame
    void SetActive(bool active) { m_Active = active; }  // from the next frame
    void Release();
    bool IsLoaded() const;  // it stands in its place, or there is none
    bool IsReady() const;

    RenderTextureMan::TYPE m_Place = RenderTextureMan::TYPE::NONE;  // without one no figure is shown

private:
    void Place();
    Ptr<GameUiSpine> m_Spine;
    int32_t m_Model = 0, m_Frames = 0;
    bool m_Loads = false, m_Active = false;  // the first: it has no place yet
};
