#pragma once
#include "engine/base/Base.h"

class GameUiObject;

// A picture from the server in a view, which is hidden until it has come. A cell or window that shows something else by
// then gets only the picture it asked for last.
class LatePicture : public Object {
public:
    void Show(GameUiObject* ui, const std::string& view, const std::string& file);

private:
    std::string m_File;
    bool m_Waits = false;
};
