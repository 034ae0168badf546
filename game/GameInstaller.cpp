#include "game/GameInstaller.h"

#include "data/UtilSave.h"
#include "engine/base/Error.h"
#include "engine/base/File.h"
#include "engine/base/Number.h"
#include "engine/base/Path.h"
#include "engine/http/HttpClient.h"
#include "engine/scene/SceneObject.h"
#include "net/web/IWebRequest.h"

void GameInstaller::Begin(const std::string& listUrl, const std::string& server, const std::string& client) {
    if (mInstance) return;
    serverPath = server;
    clientPath = client;
    mInstance = SceneObject::Create("GameInstaller")->Add<GameInstaller>();
    mInstance->installListUrl = listUrl;
    mInstance->BeginLocal();
}

void GameInstaller::BeginLocal() {
    mTotalProgress = mCurrentProgress = 0;
    mIsCompleted = mIsFailed = false;
    StartTask(Install());
}

void GameInstaller::Update() {
    if (!mIsCompleted && !mIsFailed) return;
    mInstance = nullptr;
    Owner()->Destroy();
}

Task GameInstaller::Fetch(std::string url) {
    www = StartHttp(WebRequestEngine::Prepare(url));
    while (!www->IsDone()) {
        mCurrentProgress = static_cast<float>(www->Progress());
        co_await NextFrame();
    }
    mIsFailed = www->IsNetworkError() || www->IsHttpError();
    if (mIsFailed) LogError("GameInstaller: " + www->Error());
}

void GameInstaller::MakeTargetList() {
    for (auto& row : installArrayList) {
        if (row.size() < COL_COUNT) continue;
        std::string key = GetPrefKey(row[COL_CLIENT_NAME]);
        if (ParseLong(UtilSave::GetString(key), 0) < ParseLong(row[COL_UNIX_TIME], 0))
            installTargetList.push_back({row[COL_CLIENT_NAME], row[COL_SERVER_NAME], key, row[COL_UNIX_TIME]});
    }
}

Task GameInstaller::Install() {
    co_await Fetch(installListUrl);
    if (mIsFailed) co_return;
    try {
        Bytes list = ByteView(www->Body()).Copy();
        installArrayList =
            CsvReader::LoadCsvFromBytes(installListDecryptor ? installListDecryptor(std::move(list)) : list);
    } catch (const FormatError& error) {
        LogError(std::string("GameInstaller: ") + error.what());
        mIsFailed = true;
        co_return;
    }
    MakeTargetList();
    for (size_t i = 0; i < installTargetList.size() && !mIsFailed; ++i) {
        co_await Fetch(installTargetList[i].GetServerPath());
        if (mIsFailed) break;
        const InstallInfo& target = installTargetList[i];
        auto path = SafePath(clientPath, target.clientName);
        auto written = path ? WriteFile(*path, www->Body()) : Result<void>(Failure{path.Error()});
        if (written)
            UtilSave::SetString(target.prefKey, target.updateTime);
        else
            LogError("GameInstaller: " + written.Error());
        mIsFailed = !written;
        mTotalProgress = static_cast<float>(i + 1) / static_cast<float>(installTargetList.size());
    }
    UtilSave::SetWrite();
    mIsCompleted = !mIsFailed;
}
