#include "engine/render/Shader.h"

DATA_ASSET(Shader);

Ref<Shader> Shader::Find(std::string_view name)
{
    return Assets::Load<Shader>("Shaders/" + std::string(name));
}

std::string_view Shader::Name() const
{
    return std::string_view(Path()).substr(strlen("Shaders/"));
}
