#include "platform/PurchaseManager.h"

void PurchaseManager::Initialize(std::vector<std::string>) { NotBuilt("PurchaseManager::Initialize"); }
void PurchaseManager::ContWaitMain() { NotBuilt("PurchaseManager::ContWaitMain"); }
bool PurchaseManager::IsInitEnd() const {
    NotBuilt("PurchaseManager::IsInitEnd");
    return true;
}
void PurchaseManager::Release() { NotBuilt("PurchaseManager::Release"); }
