#pragma once
#include "engine/base/Base.h"

// Touches as the game's screens use them, and the back key.
class ComInput : public Object {
public:
    static ComInput* Create();
    static ComInput* Instance() { return m_Instance; }
    void InitStart();
    void ContUpdate();  // once a frame
    bool ChkAndroidBackKey() const;

private:
    static inline Ptr<ComInput> m_Instance;
};
