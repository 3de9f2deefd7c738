// What nearly every test reads, compiled once.
#include "game/Precompiled.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>
