#include "features/home/HomeUtil.h"

#include "framework/screen/MenuMan.h"
#include "net/ErrorPageStackBase.h"
#include "scenes/GameSceneBase.h"

bool HomeUtil::IsErrorPage() { return GameSceneBase::ChkErrorAccess() || MenuMan::FindStackType<ErrorPageStackBase>(); }
