#include "devtools/samples/DeveloperAddresses.h"

#include "devtools/samples/SampleFiles.h"
#include "engine/base/File.h"
#include "engine/base/Json.h"
#include "engine/base/Path.h"
#include "engine/device/Device.h"

namespace {
DeveloperAddresses Read() {
    DeveloperAddresses read;
    const std::string path = JoinPath(Folders().persistent, "developer.json");
    if (FileExists(path)) {
        try {
            ReadJson(ReadTextFile(path).ValueOr("{}"), read, path);
        } catch (const FormatError& error) {
            LogError(error.what());
        }
    }
    const auto otherwise = [](std::string& address, const std::string& usual) {
        if (address.empty()) address = usual;
    };
    otherwise(read.Bundle, SampleFiles::Address("pc_lo001.assetbundle"));
    const std::string server = Application::Option("server");
    if (server.empty()) return read;
    const size_t scheme = server.starts_with("https") ? 5 : 4;
    otherwise(read.Socket, (scheme == 5 ? "wss" : "ws") + server.substr(scheme) + "/websocket/gvg/");
    otherwise(read.FileVersion, server + "/system/getFileVersion");
    otherwise(read.Picture, server + "/data/Image/res_banner_0001.png");
    otherwise(read.ProxyCheck, server + "/help");
    otherwise(read.Page, server + "/help");
    return read;
}
}  // namespace

const DeveloperAddresses& DeveloperAddresses::Get() {
    static const DeveloperAddresses addresses = Read();
    return addresses;
}
