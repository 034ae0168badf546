/*
 * Each function here only calls NotBuilt with its own name; should that return, UpdateMain gives
 * false.
 */
#include "framework/screen/ComMenuBase.h"

bool ComMenuBase::UpdateMain() {
    NotBuilt("ComMenuBase::UpdateMain");
    return {};
}
void ComMenuBase::ContInitStart(bool) { NotBuilt("ComMenuBase::ContInitStart"); }
void ComMenuBase::InitFadeoutStart() { NotBuilt("ComMenuBase::InitFadeoutStart"); }
void ComMenuBase::InitFadeoutStartNotRelease() { NotBuilt("ComMenuBase::InitFadeoutStartNotRelease"); }
