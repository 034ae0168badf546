#include "framework/util/NewShape.h"

#include "engine/scene/Listeners.h"

namespace {
Listeners<>& All() {
    static auto* all = new Listeners<>;  // outlives every static holder
    return *all;
}
}  // namespace

NewShape::NewShape(std::function<void()> place) : m_Id(All().Add(std::move(place))) {}
NewShape::~NewShape() { All().Remove(m_Id); }
void NewShape::Tell() { All().Call(); }
