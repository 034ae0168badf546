#include "assets/BatchWebInstaller.h"

#include "engine/base/File.h"
#include "engine/base/Path.h"
#include "engine/http/HttpClient.h"
#include "net/web/IWebRequest.h"

void WebInstaller::Install(const std::string& url, const std::string& destPath) {
    m_DestPath = destPath;
    if (auto made = MakeFolder(std::string(FolderOf(destPath))); !made) LogWarning(made.Error());
    HttpRequest request = WebRequestEngine::Prepare(url);
    request.filePath = destPath + "_dl";
    m_Transfer = StartHttp(std::move(request));
    m_Info = {Status::Busy};
}

void WebInstaller::Stop() {
    if (m_Transfer) m_Transfer->Abort();
    m_Transfer.reset();
    m_Info.status = Status::Stop;
}

void WebInstaller::Execute() {
    if (m_Info.status != Status::Busy) return;
    m_Info.receivedSize = m_Transfer->Received();
    if (!m_Transfer->IsDone()) return;
    auto error = m_Transfer->Error();
    if (error.empty())
        if (auto moved = MoveFile(m_DestPath + "_dl", m_DestPath); !moved) error = moved.Error();
    m_Info.status = error.empty() ? Status::Complete : Status::Error;
    m_Info.error = error;
}

BatchWebInstaller::BatchWebInstaller(int32_t installConcurrency) {
    while (installConcurrency-- > 0) {
        auto installer = New<WebInstaller>();
        idleInstallers.push_back(installer);
        installContexts.push_back(std::make_shared<InstallContext>());
        installerToContext[installer] = installContexts.back();
    }
}

void BatchWebInstaller::Start() {
    if (status == Status::Stop) status = Status::Busy;
}

void BatchWebInstaller::Update() {
    if (status != Status::Busy && status != Status::ErrorOccured && status != Status::StopProcessing) return;
    const int32_t failed = Review();
    if (status == Status::StopProcessing) {
        if (busyInstallers.empty()) status = Status::Stop;
    } else if (failed > 0) {
        status = failed == int32_t(busyInstallers.size()) ? Status::ErrorStopped : Status::ErrorOccured;
    } else if (installQueue.empty()) {
        if (busyInstallers.empty()) status = Status::Complete;
    } else {
        while (!installQueue.empty() && !idleInstallers.empty()) {
            auto installer = idleInstallers.front();
            idleInstallers.pop_front();
            auto& pair = installerToContext[installer]->urlAndDestPath.emplace(installQueue.front());
            installQueue.pop_front();
            installer->Install(pair.url, pair.destPath);
            busyInstallers.push_back(installer);
        }
    }
}

int32_t BatchWebInstaller::Review() {
    int32_t failed = 0;
    std::vector<Ptr<WebInstaller>> still;
    for (auto& installer : std::exchange(busyInstallers, {})) {
        installer->Execute();
        auto& context = *installerToContext[installer];
        context.statusInfo = installer->GetStatusInfo();
        const auto now = context.statusInfo.status;
        if (now == WebInstaller::Status::Busy || now == WebInstaller::Status::Error) {
            failed += now == WebInstaller::Status::Error;
            still.push_back(installer);
            continue;
        }
        installer->Stop();
        context.statusInfo = installer->GetStatusInfo();
        context.urlAndDestPath.reset();
        idleInstallers.push_back(installer);
    }
    busyInstallers = std::move(still);
    return failed;
}

void BatchWebInstaller::Stop() {
    if (status == Status::Complete) status = Status::Stop;
    if (status != Status::Busy && status != Status::ErrorOccured && status != Status::ErrorStopped) return;
    for (auto installer = busyInstallers.rbegin(); installer != busyInstallers.rend(); ++installer) {
        (*installer)->Stop();
        installQueue.push_front(*installerToContext[*installer]->urlAndDestPath);
    }
    status = Status::StopProcessing;
}

void BatchWebInstaller::Dispose() {
    if (std::exchange(disposed, true)) return;
    Stop();
    Update();  // a stopped transfer has nothing left to wait for
    idleInstallers.clear();
    busyInstallers.clear();
    installerToContext.clear();
    installContexts.clear();
    installQueue.clear();
}
