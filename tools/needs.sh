# What the game needs of the system. Read by ./play and ./test, with the names of further packages.
set -euo pipefail
cd "$(dirname "${BASH_SOURCE[0]}")/.."

needs() {
    if ! dotnet --list-sdks 2>/dev/null | grep -q '^10\.'; then
        echo "Nimbrel needs the .NET 10 SDK: https://dotnet.microsoft.com/download" >&2
        exit 1
    fi
    # Other systems bring all of this along, or have other names for it.
    command -v dpkg-query apt-get >/dev/null || return 0

    local package missing=()
    for package in libgl1 libgl1-mesa-dri libx11-6 libxrandr2 libxinerama1 libxcursor1 libxi6 fonts-play fonts-nanum "$@"; do
        dpkg-query -W -f '${Status}' "$package" 2>/dev/null | grep -q 'install ok installed' || missing+=("$package")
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
        echo "Some packages are missing. Install them with:" >&2
        echo "    sudo apt-get install ${missing[*]}" >&2
        exit 1
    fi
    "${as_root[@]}" apt-get install -qq -y --no-install-recommends "${missing[@]}" >/dev/null 2>&1 || {
        "${as_root[@]}" apt-get update -qq
        "${as_root[@]}" apt-get install -qq -y --no-install-recommends "${missing[@]}" >/dev/null
    }
}
