#include "tests/SourceFolder.h"

// Only this file knows the path, so that all others compile to the same everywhere and can come from a cache.
std::string SourceFolder() { return SOURCE_FOLDER; }
