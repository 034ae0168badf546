#include "assets/CriDataMan.h"

void CriDataMan::DownloadAllBreak() { NotBuilt("CriDataMan::DownloadAllBreak"); }
void CriDataMan::DownloadStart() { NotBuilt("CriDataMan::DownloadStart"); }
bool CriDataMan::IsIdle() {
    NotBuilt("CriDataMan::IsIdle");
    return true;
}
