#pragma once

// The server environment. The names are stored.
enum class eHost { DEVELOPMENT, LOCAL, SANDBOX, PRODUCTION };
