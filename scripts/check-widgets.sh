#!/usr/bin/env bash
# Part of every build: names each widget that a class declares without listing it in its WIDGETS.
# Nothing would ever bind it, and the first to use it would crash. Other pointers are told apart by
# their first value.
set -euo pipefail
cd "$(dirname "$0")/.."
grep -rlZ --include='*.h' --include='*.cpp' 'WIDGETS(' src world tests | xargs -0 perl -0777 -ne '
    s{//.*}{}g;
    my $braces = qr/(\{(?:[^{}]|(?1))*\})/;
    while (/\b(?:class|struct)\s+(\w+)[^;{}()]*?(?=\{)/g) {
        my $class = $1;
        my $line = 1 + substr($_, 0, pos) =~ tr/\n//;
        substr($_, pos) =~ /^$braces/ or next;
        my $body = substr $1, 1, -1;
        $body =~ s/(?<=\w)$braces/=/g;  # first values
        $body =~ s/$braces/;/g;
        $body =~ /\bWIDGETS\(([^)]*)\)/ or next;
        my %listed = map { $_ => 1 } $1 =~ /\w+/g;
        for (split /;|\b(?:public|private|protected):|\)/, $body) {
            next unless /^\s*[\w:]+(?:<[^()]*>)?((?:\s*,?\s*\*\s*\w+)+)\s*$/ ||
                        /^\s*std::array<[\w:]+\*,[^<>]*>((?:\s*,?\s*\w+)+)\s*$/;
            for my $name ($1 =~ /\w+/g) {
                next if $listed{$name};
                print "$ARGV:$line: error: the WIDGETS of $class lack $name; if it is no widget, give it a first value\n";
                $failed = 1;
            }
        }
    }
    END { exit !!$failed }' >&2
