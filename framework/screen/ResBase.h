#pragma once
#include "framework/screen/StepBase.h"

// One load of layouts, textures or data. The loads of all screens form one queue and run one at a time, in the order in
// which they were made. A step may enable itself to run at once.
class ResBase : public StepBase {};

class ResMan {
public:
    static ResMan Create() { return {}; }
    static void ResAdd(Ptr<ResBase> step);
    static void ResRemove(Ptr<ResBase> step);
    static void ResRemoveAll();
    static void ExecRes();
};
