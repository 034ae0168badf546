#pragma once
#include "engine/base/Base.h"

// Pictures from the server, by file name.
class ComImageLoad : public Object {
public:
    ComImageLoad();
    ~ComImageLoad() override;
    static ComImageLoad* Instance() { return m_Instance; }
    void Update();  // once a frame
    void SetRelease();

private:
    static inline Ref<ComImageLoad> m_Instance;
};
