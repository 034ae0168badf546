#pragma once
#include "data/master/MasterFiles.h"
#include "engine/base/Base.h"
#include "engine/base/Bytes.h"

// Brings the master data and the message banks into memory: one step after another, called once a frame.
class GameParamLoad {
public:
#define FILE_STEP(Step, Name, Reader) Step,
    ENUM(eStepAll, INIT_START, ASSET_INIT, ASSET_LIST_LOAD, CRI_DATA_START, CRI_DATA_WAIT, SOUND_DATA, BIN_PACK_DATA,
         MESSAGE_COMMON, MESSAGE_NGWORD, MESSAGE_CHATNGWORD, MESSAGE_ERRORCODE, MESSAGE_SYSTEM, MESSAGE_TUTORIAL,
         MESSAGE_TIPS, MESSAGE_STAFF, MESSAGE_CYCLE, MESSAGE_CUTSCENE, MESSAGE_SALON, MESSAGE_UI, MESSAGE_LEGION,
         MASTER_FILES(FILE_STEP) END_ALL, NUM);
#undef FILE_STEP
    ENUM(eLoadType, DOWNLOAD_REQ, DOWNLOAD_WAIT, COMPLETE, NUM);

    static bool ContLoadFileAll();  // true = all is there, and as new as the server's
    static bool IsLoaded();         // all is there
    static void SetResetAll();
    // The data cannot be had: the title tells the player and goes the error's road.
    static bool IsFailed();
    static void SetStepAllReq(int32_t step);
    static void GetDownloadFileNum(int32_t& max, int32_t& num);
    static int32_t GetDownloadFileProgress();
    static bool BinPackEnable();
    static void SetBinPackEnable(bool enable);
    static void ResetBytes();
    static std::optional<ByteView> GetBinPackBytes(std::string_view fname);  // none = the pack has no such file

    // Reads one table; false and a log line when it is malformed.
    static bool SetParamInt(ByteView file_buf, int32_t step);
    static bool SetParamString(std::string_view stringData, int32_t step);
    static int32_t GetParamCharaDataIndex(int32_t id);
    // Characters behind the one that a reply names as the last released one are hidden.
    static void SetLastReleasedChara(int32_t cDataNum);
};
