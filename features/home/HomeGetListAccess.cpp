#include "features/home/HomeGetListAccess.h"

#include "data/player/GameUser.h"
#include "data/player/OwnerCorps.h"
#include "framework/util/GameDefine.h"
#include "net/ApplyReply.h"
#include "scenes/UrlDefine.h"

namespace {
void Apply(NetHomeGetHomeList& command) {
    auto& reply = command.data;
    if (!reply.systemParam.empty()) GameDefine::SetSystemParamAccess(reply.systemParam[0]);
    ApplyReply(reply);
    if (!reply.corpsDataList.empty()) GameUser::Corps().SetCorpsListAccess(reply.corpsDataList);
    if (!reply.profileList.empty()) GameUser::SetProfileParamAccess(reply.profileList);
    GameUser::SetVipList(&reply.vipList);
    for (size_t i = 0; i < reply.urlList.size(); ++i)
        UrlDefine::SetUrl(static_cast<int32_t>(i), reply.urlList[i].androidUrl, reply.urlList[i].linkDisplayType == 2);
}
NetHomeGetHomeList::Keys All() { return {1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1}; }
}  // namespace

HomeGetListAccess::HomeGetListAccess() : Access(All(), Apply) {}
