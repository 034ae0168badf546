#pragma once
#include "ui/home/HomeBar.h"

class Camera;
class SceneObject;

// What is seen of the screens now, header and bar apart, is not seen while this is set; then it is there as before.
class HiddenScreens {
public:
    ~HiddenScreens() { Set(false); }
    void Set(bool hidden);

private:
    FillsScreen m_Fills;
    std::vector<Ref<SceneObject>> m_Holders;  // of their parts, one a canvas
    std::vector<Ref<Camera>> m_Figures;
};
