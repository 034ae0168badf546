#pragma once
#include "net/CommonAccess.h"
#include "net/commands/Home.h"

// "/Home/getHomeList": takes the player's state over from the reply.
struct HomeGetListAccess : Access<NetHomeGetHomeList> {
    HomeGetListAccess();
};

class HomeGetListComAccess : public CommonAccessCom {
protected:
    Ptr<GameNetStepBase> CreateAccess() override { return New<HomeGetListAccess>(); }
};
