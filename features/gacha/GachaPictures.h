#pragma once
#include <map>

#include "assets/ComImageLoad.h"

// Pictures from the server by their file names.
class GachaPictures : public Object {
public:
    void Load(const std::string& name);
    TexturePtr Get(const std::string& name) const;  // none: not there, or not yet
    static bool IsName(const std::string& name) { return !name.empty() && name != "0"; }

private:
    std::map<std::string, TexturePtr> m_Pictures;
};

class GameUiObject;

// A banner that changes between up to three pictures; a swipe over it leads to the next lineup.
class GachaBanner {
public:
    static constexpr float WAIT_BANNER_TIME = 8;
    static constexpr int32_t SLIDE_LENGTH = 200;
    void Setup(GameUiObject* ui, GachaPictures* pictures);
    void Show(std::vector<std::string> names);  // what is no name is left out
    void Touched() { m_Sliding = true; }
    int32_t Cont();  // once a frame; 1 or -1: a swipe asks for the next lineup or the one before

private:
    void SetPicture(const char* view, size_t which);
    Ref<GameUiObject> m_Ui;
    Ref<GachaPictures> m_Pictures;
    std::vector<std::string> m_Names;
    size_t m_Now = 0;
    float m_WaitCount = 0;
    bool m_Changing = false, m_Sliding = false, m_IsLate = false;
};
