#pragma once
#include "data/master/GameParam.h"
#include "data/master/GameParamLoad.h"
#include "data/master/MasterReaders.h"
#include "data/messages/GameMessage.h"
#include "data/source/MasterSource.h"
#include "framework/util/MessageManager.h"

// The sample content for tests, which run in the folder above content/.
inline const std::vector<MasterSource::File>& SampleFiles() {
    static const auto files = MasterSource::Build("content/master");
    return files;
}
inline ByteView SampleFile(std::string name) {
    name += ".bytes";
    for (auto& entry : SampleFiles())
        if (entry.name == name) return entry.data;
    throw FormatError("no " + name);
}
inline bool ReadTable(size_t file, ByteView data) {
    const auto step = GameParamLoad::eStepAll::AREA_SETTING_INT + static_cast<int32_t>(file);
    return MasterFiles()[file].IsText() ? GameParamLoad::SetParamString(data.Text(), step)
                                        : GameParamLoad::SetParamInt(data, step);
}
inline void ReadSampleData() {
    GameParam::Reset();
    for (size_t i = 0; i < MasterFiles().size(); ++i)
        if (!ReadTable(i, SampleFile(MasterFiles()[i].name))) throw FormatError(MasterFiles()[i].name);
    for (int32_t i = 0; i < GameMessage::eMesType::NUM; ++i)
        GameMessage::m_MsgBank[i] = MessageManager::Create()->RegisterBank(
            GameMessage::m_BankName[i], SampleFile(std::string(GameMessage::m_MessageFileName[i]) + "_jp"), true);
    GameMessage::InitErrorCodeData();
}
