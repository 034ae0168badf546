#include <cstdio>

#include "assets/DataKeys.h"
#include "data/master/GameParamLoad.h"
#include "data/master/MasterReaders.h"
#include "data/messages/GameMessage.h"
#include "data/source/MasterSource.h"
#include "engine/base/Codec.h"
#include "engine/base/File.h"
#include "engine/base/Path.h"
#include "framework/util/MessageBank.h"
#include "tools/content/Content.h"

namespace {
template <class T>
T Must(Result<T> result) {
    if (!result) throw FormatError(result.Error());
    return *result;
}
void Write(const std::string& file, ByteView bytes) {
    if (FileExists(file) && ReadFile(file).ValueOr({}) == bytes.Copy()) return;
    if (auto done = WriteFile(file, bytes); !done) throw FormatError(done.Error());
}

// The game's own readers must take everything that it will ask for.
void Check(const std::vector<MasterSource::File>& entries) {
    auto find = [&](const std::string& name) -> const Bytes& {
        for (auto& entry : entries)
            if (entry.name == name + ".bytes") return entry.data;
        throw FormatError(name + " is missing");
    };
    for (auto* name : GameMessage::m_MessageFileName) New<MessageBank>()->Setup(find(std::string(name) + "_jp"));
    int32_t step = GameParamLoad::eStepAll::AREA_SETTING_INT;
    for (auto& file : MasterFiles()) {
        ByteView data = find(file.name);
        const bool isRead =
            file.IsText() ? GameParamLoad::SetParamString(data.Text(), step) : GameParamLoad::SetParamInt(data, step);
        if (!isRead) throw FormatError(std::string(file.name) + " cannot be read");
        ++step;
    }
}
}  // namespace

void PackMaster(const std::string& from, const std::string& to) {
    auto entries = MasterSource::Build(from);
    Check(entries);
    const Bytes pack = MasterSource::Pack(entries);
    const std::string target(FolderOf(to));
    Write(JoinPath(target, "data/Com/Param/bin_pack.bytes"), pack);
    auto secret = Must(AesEncrypt(Deflate(pack), Must(FromBase64(DATA_AES_KEY)), Must(FromBase64(DATA_AES_IV))));
    Write(JoinPath(target, "data/Conv/Param/bin_pack_conv.bytes"), ToBase64(secret));
    // Clients fetch the data again when this changes.
    Write(JoinPath(target, "version"), ToHex(Sha256(pack)).substr(0, 8) + "\n");
}
