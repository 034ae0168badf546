#pragma once
#include "assets/UiDLTexture.h"
#include "features/legion/LegionMgr.h"
#include "net/CommandCom.h"
#include "ui/home/PartsRes.h"
#include "ui/home/SideModel.h"
#include "ui/home/WholeScreen.h"

// What the legion asks the server.
using LegionGetLegionInfoCom = CommandCom<NetLegionGetLegionInfo>;
using LegionGetLegionNewsListCom = CommandCom<NetLegionGetLegionNewsList>;
using LegionLeaderSelectCom = CommandCom<NetLegionGetLegionSelectInfo>;
using LegionGetCollectionListCom = CommandCom<NetLegionGetCollectionList>;
using LegionExecFeverCom = CommandCom<NetLegionExecFever>;

// The layouts of a legion's screen, with a place behind them and the legion's leader. The first row is that of the
// place.
class LegionRes : public PartsRes {
public:
    bool IsResReady() override;
    void ContInit() override;
    void Destroy() override;
    SideModel m_Leader;

protected:
    using PartsRes::PartsRes;
    void LoadPlace(int32_t number);  // of an event's background
    void LoadLeader(int32_t legion_id, LegionMgr::eSpinePosId position);

private:
    Ptr<UiDLTexture> m_BgTexture;
    std::string m_Position;
};

void OpenPlayerProfile(int64_t userId);  // over the present screen

// "1,234", and with "+" from a billion on.
std::string LegionNumber(int64_t number);
void ShowLegionRewards(std::vector<LegionRewardList>& rewards, const std::string& title = {},
                       const std::string& header = {});
