# What the game needs of the system. Read by ./play, ./test and .ci/run; further packages are named to 'needs'.
set -euo pipefail
cd "$(dirname "${BASH_SOURCE[0]}")/.."

# The last line reads '10.0.401 [/usr/share/dotnet/sdk]', or '10.0.401 [C:\Program Files\dotnet\sdk]' and a carriage return.
sdk=$(dotnet --list-sdks 2>/dev/null | grep '^10\.' | tail -1) || true

# Built programs look for .NET only in the system's folders, unless DOTNET_ROOT names another.
dotnet=${sdk#*[}
dotnet=${dotnet%[/\\]sdk]*}
if [ -d "$dotnet" ]; then
    export DOTNET_ROOT=$dotnet
fi

needs() {
    if [ -z "$sdk" ]; then
        echo "Nimbrel needs the .NET 10 SDK: https://dotnet.microsoft.com/download" >&2
        exit 1
    fi
    # Systems that aren't made of dpkg's packages bring all of this along, or have other names for it.
    dpkg-query -W apt >/dev/null 2>&1 || return 0

    # 'a|b' is one thing, by its newer and its older name.
    # .NET doesn't start without libicu, which has its version in its name: icu-devtools brings along any other.
    local package missing=()
    for package in libgl1 libgl1-mesa-dri libx11-6 libxrandr2 libxinerama1 libxcursor1 libxi6 'libasound2t64|libasound2' 'libicu76|libicu74|libicu72|libicu70|icu-devtools' fonts-play fonts-nanum "$@"; do
        [[ $(dpkg-query -W -f '${Status}' ${package//|/ } 2>/dev/null) == *' ok installed'* ]] || missing+=("$package")
    done
    if [ ${#missing[@]} -eq 0 ]; then
        return 0
    fi

    local as_root=(env DEBIAN_FRONTEND=noninteractive)
    if [ "$(id -u)" -eq 0 ]; then
        echo "Installing ${missing[*]}"
    elif [ -t 0 ] && command -v sudo >/dev/null && echo "Installing ${missing[*]} with sudo" && sudo true; then
        as_root=(sudo "${as_root[@]}")
    else
        local install="apt-get satisfy$(printf ' %q' "${missing[@]}")"
        echo "Some packages are missing. Install them with:" >&2
        if command -v sudo >/dev/null; then
            echo "    sudo $install" >&2
        else
            echo "    su -lc \"$install\"" >&2
        fi
        exit 1
    fi
    "${as_root[@]}" apt-get satisfy -qq -y --no-install-recommends "${missing[@]}" >/dev/null 2>&1 || {
        "${as_root[@]}" apt-get update -qq
        "${as_root[@]}" apt-get satisfy -qq -y --no-install-recommends "${missing[@]}" >/dev/null
    }
}
