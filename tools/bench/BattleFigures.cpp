/*
 * Times one long battle from the case file and registers that as a figure. The file is loaded and
 * searched for the case by its exact name; the first match is measured, and its frame count and
 * battle seconds become the text beside the time.
 */
#include "battle/core/BtlRunFile.h"
#include "engine/base/Number.h"
#include "tools/bench/Bench.h"

namespace {
const Figure g_Battle{"a battle of ten units over its 270 s, ms", "under 500 ms", 500, [] {
                          for (auto& run : LoadBattleFile("tools/battle/cases/battles.json")) {
                              if (run.m_Name != "the whole time with ten units") continue;
                              BtlRunResult result;
                              // One run ahead and three rounds of one call make four fights; the
                              // fastest round counts, and dividing by 1000 turns microseconds into
                              // milliseconds.
                              double time = Microseconds([&] { result = run.Run(); }, 3, 1) / 1000;
                              return Figure::Result{time, ToText(int64_t{result.m_FrameNum}) + " frames, " +
                                                              ToText(int64_t(result.m_BattleSec)) +
                                                              " s with the actions"};
                          }
                          // Far above the goal of 500, so a renamed or removed case shows as
                          // missed.
                          return Figure::Result{1e9, "no such battle"};
                      }};
}  // namespace
