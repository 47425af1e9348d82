// Makes the pages and their behaviours known to templates. Once at start-up, after engine::StartEngine().
#pragma once

void StartUi();
