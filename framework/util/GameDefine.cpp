#include "framework/util/GameDefine.h"

#include "engine/base/DateTime.h"
#include "framework/util/GameClock.h"

void GameDefine::SetRetryNeedMagicStone(int32_t value) {
    RetryNeedMagicStone = value;
    NotBuilt("GameDefine: the options' cost of a continue");
}

std::optional<std::string> GameDefine::GetClientGvGTime(std::string_view text) {
    auto time = DateTime::Parse(text, GVG_TIME_FORMAT);
    if (!time) return std::nullopt;
    return GameClock::ToClientTime(DateTime::Today() + time->TimeOfDay()).ToText(GVG_TIME_FORMAT);
}

void GameDefine::SetSystemParamAccess(const SystemParam&) { NotBuilt("GameDefine::SetSystemParamAccess"); }
