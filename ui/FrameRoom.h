#pragma once

// Whether this frame has made so many objects that what else a screen needs waits for the next one.
bool IsFrameFull();
