#pragma once
#include <memory>

#include "battle/core/BtlRules.h"

// The master data as it stands now, in the form that the fight reads. The characters' records must outlive it.
std::shared_ptr<const BtlRules> CreateBtlRules();
