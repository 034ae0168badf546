#include "assets/CriDataMan.h"

void CriDataMan::DownloadAllBreak() { NotBuilt("CriDataMan::DownloadAllBreak"); }
