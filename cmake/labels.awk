# The texts' names for the code: line "190 Voted: ..." of msg_common_jp.txt is common_Voted. See docs/masterdata.md.
function close_bank() { if (bank) print "};" }
BEGIN { print "#pragma once\n#include <cstdint>\n" }
FNR == 1 {
  close_bank()
  bank = FILENAME
  sub(/.*\/msg_/, "", bank)
  sub(/_jp\.txt/, "", bank)
  if (bank ~ /ngword/) { bank = ""; nextfile }  # words, not texts
  parts = split(bank, part, "_")
  class = ""
  for (i = 1; i <= parts; i++) class = class (i > 1 ? "_" : "") toupper(substr(part[i], 1, 1)) substr(part[i], 2)
  print "enum MessageLabel" class " : int32_t {"
  number = times = 0
}
/^(#|total |$)/ { next }
/^each / { times = $3 - $2; first = number; next }
/^end/ { number += times * (number - first); times = 0; next }
{
  if (match($0, /^[0-9]+ /)) number = $1 + 0
  label = substr($0, RLENGTH > 0 ? RLENGTH + 1 : 1)
  sub(/:.*/, "", label)
  if (label ~ /^[A-Za-z0-9_]+$/) print "    " bank "_" label " = " number ","
  number++
}
END { close_bank() }
