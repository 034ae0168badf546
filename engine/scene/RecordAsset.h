#pragma once
#include "engine/base/Json.h"
#include "engine/scene/ResourceStore.h"

// A maker for ResourceStore::AddMaker: the file is JSON with the record's fields.
template <class Record>
Asset MakeRecordAsset(const std::string& name, ByteView bytes) {
    auto record = std::make_shared<Record>();
    try {
        ReadJson(bytes.Text(), *record, name);
    } catch (const FormatError& error) {
        LogError(error.what());
        return nullptr;
    }
    return record;
}
