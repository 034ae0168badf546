# Reads sources sorted by folder and says in which unit each compiles: up to eight of a folder that declare no name twice.
# What redefines the macros of others stands alone.
function place(    g, name, clash) {
    if (!file) return
    for (g = first; g <= last && !alone; g++) {
        if (size[g] == 8) continue
        clash = 0
        for (name in names) if ((g, name) in taken && taken[g, name] != names[name]) clash = 1
        if (!clash) break
    }
    if (g > last || alone) g = ++last
    size[g] += alone ? 8 : 1
    for (name in names) taken[g, name] = names[name]
    print file "=" label "_" (g - first + 1)
}
FNR == 1 {
    place()
    file = FILENAME
    folder = file
    sub(/\/[^\/]*$/, "", folder)
    if (folder != before) first = last + 1
    label = folder
    gsub(/[^A-Za-z0-9]/, "_", label)
    before = folder
    split("", names)
    names["using"] = ""
    alone = 0
}
/^TEST/ { next }
function declare(name) {
    sub(/[^A-Za-z0-9_].*/, "", name)
    if (name) names[name] = $1 == "using" ? $0 : file
}
/^#undef/ && !($2 in names) { alone = 1 }
/^using namespace/ {
    names["using"] = names["using"] $3
    next
}
/^(} )?[a-zA-Z#]/ && !/^(class|struct) [A-Za-z0-9_]+;/ || /^ +using [A-Za-z]+ =/ {
    if ($1 ~ /^(#define|using|struct|class|enum)$/) {
        declare($2 == "class" || $2 == "namespace" ? $3 : $2)
        next
    }
    name = $0
    sub(/[({=;[].*/, "", name)
    sub(/ +$/, "", name)
    sub(/.*[ *&]/, "", name)
    if (name !~ /[:#]|^namespace/) declare(name)
    # Further constants of the line.
    for (i = 3; i <= NF; i++) if ($i ~ /^[*]?[A-Z_]+$/) declare(substr($i, index($i, "*") + 1))
}
# Those of the lines that go on with it.
/^ +[*]?[A-Z][A-Z0-9_]+( =|\[)/ {
    declare(substr($1, index($1, "*") + 1))
    for (i = 2; i < NF; i++) if ($(i + 1) == "=" && $i ~ /^[*]?[A-Z_]+$/) declare(substr($i, index($i, "*") + 1))
}
/Bodies.h"/ { declare("Bodies") }
END { place() }
