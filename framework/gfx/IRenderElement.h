#pragma once
#include <cstdint>

// Anything that is drawn after a camera, in base coordinates. Elements that follow each other without a change are
// drawn between one Begin and one End.
class IRenderElement {
public:
    virtual ~IRenderElement() = default;
    virtual int32_t renderElementType() const = 0;  // a sprite answers 0
    virtual void Begin() = 0;
    virtual bool Render() = 0;  // false when it drew nothing
    virtual void End() = 0;
    virtual bool IsChange(const IRenderElement* next) const = 0;  // true when `next` cannot join
};
