# Rage starts at 110; the claw costs 20, the laser 5.
seed 7
battle 0 0
run 1.5
press 1200 300 right      # right of the fog line
release
press 1000 700            # on the bottom bar
release
expect vorlrage == 110
press 640 300
release
expect object fxclaw
expect vorlrage < 95
press 640 300 right
release
expect object fxlazer

# Too little rage: the vorl complains and nothing is spent.
run 0.3
set vorlrage 20
press 640 300
release
expect no object fxclaw
expect object mcbaloon
expect vorlrage == 20
run 2.1
expect no object mcbaloon
expect faults = 0
