# sh cache_works.sh CCACHE: where it can't write into its cache, it would end the build: without a home, or after root has
# built with it.
cache=$("$1" -k cache_dir) && mkdir -p "$cache" && test -z "$(find "$cache" -maxdepth 2 -type d ! -writable -print -quit)"
