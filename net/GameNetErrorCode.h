#pragma once
#include "engine/base/Base.h"

// The client's own result codes are small; the server's have five digits.
ENUM(GameNetErrorCode, SUCCESS = 0, ERR_ACCESS_BEFORE = -1, ERR_DATA_LESS = -2, ERR_NULL = -3, ERR_NOT_NULL = -4,
     ERR_TIMEOUT = -5, ERR_NEW_VERSION = -10, ERR_NEW_APRI = -11, ERR_JSON_CONVERT = -20, ERR_JSON_CONVERT2 = -21,
     ERR_OPTION_FILE = -31, ERR_10108 = -10108, ERR_10201 = -10201, ERR_10202 = -10202, ERR_10104 = -10104,
     ERR_19005 = -19005, ERR_20814 = -20814, ERR_20815 = -20815, ERR_20817 = -20817, ERR_20818 = -20818,
     ERR_20819 = -20819, ERR_20820 = -20820, ERR_20821 = -20821, ERR_20124 = -20124, ERR_20128 = -20128,
     ERR_10121 = -10121);
