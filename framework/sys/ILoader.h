#pragma once
#include <map>

#include "engine/scene/Asset.h"

class AssetBundle;
class Texture;

// The result of one load; all who asked for a path share it.
class FileResultObject : public Object {
public:
    std::string path;
    std::map<std::string, std::string> args;
    int32_t argValue = 0;
    int32_t pathHashCode = 0;
    bool dispose = false;  // a success callback may set it: the file loader then keeps nothing
    std::string error;
    Asset engineObject;
    std::shared_ptr<Bytes> bytes;
    std::shared_ptr<Texture> texture;
    std::shared_ptr<AssetBundle> assetBundle;

    explicit FileResultObject(std::string path_, std::map<std::string, std::string> args_ = {}, int32_t argValue_ = 0);
    bool isError() const { return !error.empty(); }
};

// True: done with the result. False asks the file loader to offer it again in the next frame.
using FileLoadedPostProcess = std::function<bool(FileResultObject& result)>;

class ILoader {
public:
    using Arguments = std::map<std::string, std::string>;
    virtual ~ILoader() = default;
    virtual int32_t Load(const std::string& path, FileLoadedPostProcess successCallback,
                         FileLoadedPostProcess failedCallback = nullptr, const Arguments& args = {},
                         int32_t argValue = 0) = 0;
    virtual bool isLoading() const = 0;
    virtual float progress() const = 0;
};
