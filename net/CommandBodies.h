// Included between two readings of the same command headers; the second one then makes the bodies.
#include <utility>

#include "engine/base/Record.h"

#define COMMANDS_AGAIN
#undef COMMAND
#define COMMAND(Name, Path, ...)                                                   \
    Name::Name() : Name(Keys{}) {}                                                 \
    Name::Name(Keys sent) : keys(std::move(sent)) {                                \
        Start(URL, RecordTypeOf<Keys>(), &keys, ValueTypeOf<DecodeData>(), &data); \
    }
