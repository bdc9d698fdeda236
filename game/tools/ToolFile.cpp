#include "game/tools/ToolFile.h"
#include "engine/base/Log.h"
#include "engine/platform/FileStore.h"

bool WriteToolFile(const std::filesystem::path& file, std::string_view content)
{
    std::error_code error;
    std::filesystem::create_directories(file.parent_path(), error);
    if (!error && WriteFile(file, content))
        return true;
    Log::Error("{} can't be written", file.string());
    return false;
}
