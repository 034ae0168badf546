#include "assets/ComImageLoad.h"

ComImageLoad::ComImageLoad() {}
ComImageLoad::~ComImageLoad() {}
void ComImageLoad::Update() { NotBuilt("ComImageLoad::Update"); }
void ComImageLoad::SetRelease() { NotBuilt("ComImageLoad::SetRelease"); }
