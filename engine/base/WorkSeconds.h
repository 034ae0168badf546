#pragma once
#include <fcntl.h>
#include <unistd.h>

#include <chrono>
#include <cstdio>

// For measurements: the clock, without the time in which the thread that asks first was ready to run and others had the
// processor. So a wait for the disk, a lock or another thread counts, and a busy machine does not.
inline double WorkSeconds() {
    static const int file = open("/proc/thread-self/schedstat", O_RDONLY | O_CLOEXEC);
    double now = 0, waited = -1, before = 0;  // waited: ns
    do {                                      // again when others had the processor between the two readings
        before = waited;
        now = std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
        char text[100] = {};
        if (pread(file, text, sizeof text - 1, 0) > 0) (void)std::sscanf(text, "%*s %lf", &waited);
    } while (waited != before);
    return now - waited / 1e9;
}
