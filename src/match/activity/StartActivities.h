// Names the rules of all that comes over the island by itself. StartMatch calls this before the tables are read.
#pragma once

void StartActivities();
