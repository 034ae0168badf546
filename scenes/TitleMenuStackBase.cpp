#include "scenes/TitleMenuStackBase.h"

TitleMenuStackBase::TitleMenuStackBase() : PlainStack("Title") { NotBuilt("the title's screens"); }
