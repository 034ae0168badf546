#include "features/events/UtilEvent.h"

void UtilEvent::ShowTutorialWindow(const std::vector<std::string>&) { NotBuilt("UtilEvent::ShowTutorialWindow"); }
