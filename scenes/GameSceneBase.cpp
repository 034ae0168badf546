#include "scenes/GameSceneBase.h"

void GameSceneBase::SetErrorPage(int32_t, const std::string&) { NotBuilt("GameSceneBase::SetErrorPage"); }
void GameSceneBase::SetErrorPageClear() { NotBuilt("GameSceneBase::SetErrorPageClear"); }
void GameSceneBase::DoUpdateMain() { NotBuilt("GameSceneBase::DoUpdateMain"); }
void GameSceneBase::StartErrorPage() { NotBuilt("GameSceneBase::StartErrorPage"); }
