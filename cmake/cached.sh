#!/bin/sh
# cached.sh CCACHE COMPILER...: compiles through ccache, so that each checkout is served by what any
# other one has compiled.
set -eu

# The cache tells compilations apart by the language of their messages, so that is the same for all.
export LC_ALL=C.UTF-8
# Paths below the checkout are made relative.
CCACHE_BASEDIR=$(CDPATH='' cd -- "$(dirname -- "$0")/.." && pwd -P)
export CCACHE_BASEDIR CCACHE_NOHASHDIR=1 CCACHE_SLOPPINESS=pch_defines,time_macros CCACHE_PCH_EXTSUM=1

case " $* " in
    *" -emit-pch "*) ;;
    *) exec "$@" ;;
esac

# A precompiled header holds the paths of its checkout. So the cache compares what it was made from,
# which the compiler has listed beside it.
"$@"
for word; do
    [ "${last:-}" != -o ] || made=$word
    last=$word
done
sed 's/^[^ ]*:\( \|$\)//; s/\\$//' "$made.d" | xargs cat | sha256sum >"$made.sum"
