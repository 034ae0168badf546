/*
 * Runs the GoogleTest suite after test time has begun, else exits with 2.
 */
#include <gtest/gtest.h>

#include "engine/base/TestTime.h"

int main(int count, char** arguments) {
    testing::InitGoogleTest(&count, arguments);
    return BeginTestTime() ? RUN_ALL_TESTS() : 2;
}
