#pragma once

#include "game/tasks/MainTaskChain.h"
#include "game/tasks/SideTasks.h"
#include "game/tasks/TaskBookRules.h"
#include "game/tasks/TaskEvents.h"
#include "game/tasks/TaskProgress.h"
#include "game/tasks/TaskQueries.h"

/// The game's tasks and achievements. Features tell it what the player did (TaskEvents); that moves his achievements
/// and every task that waits for it (TaskProgress), in the story, the side lists and the books.
class TaskbarModule : public MainTaskChain,
                      public SideTasks,
                      public TaskBookRules,
                      public TaskEvents,
                      public TaskProgress,
                      public TaskQueries {};
