#pragma once
#include "data/master/ParamRecord.h"

// What abilities of a rank cost. No table fills it yet.
class ParamAbilityFund : public ParamRecord<2> {
public:
    enum : int32_t { RANK, COST };
    explicit ParamAbilityFund(int32_t list_id) : ParamRecord(list_id) { SetClear(); }
    void SetClear() {
        ParamRecord::SetClear();
        SetParam(COST, -1);
    }
};
